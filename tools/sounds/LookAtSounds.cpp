// lookatsounds FOLDER CLIP..: draws the waves and the spectra of packed sounds into FOLDER/sounds.png, prints
// what can be measured, and writes each as a WAV file to listen to.

#include "sounds/Wav.h"

#include <stb_image_write.h>

#include <complex>
#include <cstdio>
#include <numbers>

namespace {

// A cell is Wide across and holds the wave, Top high, above the spectra, High high. Gap separates
// cells.
constexpr int Wide = 460, High = 170, Top = 60, Gap = 6, Columns = 3;
// Must stay a power of two, because Transform halves it down to single values.
constexpr std::size_t Size = 1024; ///< samples of a spectrum

using Pixel = std::array<std::uint8_t, 3>;

struct Picture {
    int width, height;
    // The initializer reads width and height, so both must be declared before it. The grey fill is
    // what remains visible in gaps and unused cells.
    std::vector<Pixel> pixels{static_cast<std::size_t>(width) * static_cast<std::size_t>(height),
                              Pixel{60, 60, 70}};
    Pixel& At(int x, int y) {
        // Pixels lie row by row from the top, the layout the PNG writer is given. Nothing checks
        // the range, so callers must stay inside the picture.
        return pixels[static_cast<std::size_t>(y) * static_cast<std::size_t>(width) +
                      static_cast<std::size_t>(x)];
    }
};

std::vector<float> Left(const sound::Clip& clip) {
    const std::vector<std::int16_t> samples = clip.Samples();
    std::vector<float> left;
    // Samples are interleaved, so a step of one channel count stays on the first channel. Division
    // by 32768 maps to -1 up to just below 1: 16384 becomes 0.5.
    for (std::size_t i = 0; i < samples.size(); i += static_cast<std::size_t>(clip.Channels()))
        left.push_back(static_cast<float>(samples[i]) / 32768);
    return left;
}

// Fourier transform in place: it splits the values into even and odd places, transforms both
// halves and joins them. The length must be a power of two, otherwise x[i + 1] would run past the
// end at some depth.
void Transform(std::span<std::complex<float>> x) {
    if (x.size() < 2)
        return;
    std::vector<std::complex<float>> even, odd;
    for (std::size_t i = 0; i < x.size(); i += 2) {
        even.push_back(x[i]);
        odd.push_back(x[i + 1]);
    }
    Transform(even);
    Transform(odd);
    for (std::size_t i = 0; i < even.size(); ++i) {
        // The odd half is turned by its angle once and serves two results, since the output half a
        // length further on needs the same product with the opposite sign.
        const auto turned = odd[i] * std::polar(1.0f, -2 * std::numbers::pi_v<float> * static_cast<float>(i) /
                                                          static_cast<float>(x.size()));
        x[i] = even[i] + turned;
        x[i + even.size()] = even[i] - turned;
    }
}

/// Level of each frequency around a sample.
std::vector<float> Spectrum(std::span<const float> samples, std::size_t middle) {
    std::vector<std::complex<float>> part(Size);
    for (std::size_t i = 0; i < Size; ++i) {
        // Before the beginning this unsigned sum wraps to a huge number: middle 0 and i 0 give
        // -512 wrapped. The one comparison with the size below therefore turns places before the
        // start as well as after the end into silence.
        const std::size_t at = middle + i - Size / 2;
        // A Hann window fades the cut to zero at its edges, which keeps the hard ends from
        // smearing over all frequencies.
        const float window =
            0.5f - 0.5f * std::cos(2 * std::numbers::pi_v<float> * static_cast<float>(i) / Size);
        part[i] = at < samples.size() ? samples[at] * window : 0;
    }
    Transform(part);
    std::vector<float> levels(Size / 2);
    // Only the first half is kept, as the second mirrors it for real input. A full sine sums to
    // Size / 2, the window halves that again, so 4 / Size brings it back to about 1.
    std::ranges::transform(part.begin(), part.begin() + Size / 2, levels.begin(),
                           [](auto x) { return std::abs(x) * 4 / Size; });
    return levels;
}

/// Where the middle of the spectrum lies, in Hertz, so long after the beginning.
float Colour(std::span<const float> samples, float seconds) {
    const std::vector<float> levels = Spectrum(samples, static_cast<std::size_t>(seconds * sound::Rate));
    // The tiny start value avoids dividing zero by zero: silence yields 0 Hz.
    float sum = 0, all = 1e-12f;
    for (std::size_t i = 0; i < levels.size(); ++i) {
        // Squared levels are the weights, so strong frequencies pull the middle towards them.
        // Multiplying by the rate before dividing keeps the bin's frequency from being rounded
        // down too early.
        sum += levels[i] * levels[i] * static_cast<float>(i * sound::Rate / Size);
        all += levels[i] * levels[i];
    }
    return sum / all;
}

void DrawWave(Picture& picture, int left, int top, std::span<const float> samples) {
    for (int x = 0; x < Wide; ++x) {
        // Neighbouring columns share their border, so no sample is skipped: of 1000 samples,
        // column 1 takes 2 up to 4.
        const std::size_t from = samples.size() * static_cast<std::size_t>(x) / Wide,
                          to = samples.size() * static_cast<std::size_t>(x + 1) / Wide;
        // With fewer samples than columns a slice can be empty; then one sample is taken, because
        // minmax needs at least one.
        const auto [low, high] =
            std::ranges::minmax(samples.subspan(from, std::max<std::size_t>(1, to - from)));
        for (int y = 0; y < Top; ++y) {
            // Rows run from 1 at the top down towards -1. The margin of 0.02 keeps a flat wave
            // visible: silence still colours row 30, where the level is 0.
            const float level = 1 - 2 * static_cast<float>(y) / Top;
            picture.At(left + x, top + y) =
                level >= low - 0.02f && level <= high + 0.02f ? Pixel{250, 180, 90} : Pixel{20, 22, 28};
        }
    }
}

/// From 40 Hz at the bottom to 20 kHz; lines at 100 Hz, 1 and 10 kHz.
void DrawSpectra(Picture& picture, int left, int top, std::span<const float> samples) {
    for (int x = 0; x < Wide; ++x) {
        const std::vector<float> levels =
            Spectrum(samples, samples.size() * static_cast<std::size_t>(x) / Wide);
        for (int y = 0; y < High; ++y) {
            // Equal distances are equal ratios: row 0 is 20000 Hz, and row 85, halfway, about 894
            // Hz.
            const float hertz = 40 * std::pow(500.0f, 1 - static_cast<float>(y) / High);
            // Adding 0.5 picks the nearest bin, and the minimum keeps to the last one if the
            // frequency lies beyond half the sample rate.
            const auto bin =
                std::min(levels.size() - 1, static_cast<std::size_t>(hertz * Size / sound::Rate + 0.5f));
            // Maps -95 dB to black and -10 dB to full: a level of 0.01 is -40 dB and gives 55 /
            // 85, about 0.65. The small addend keeps the logarithm finite for silence.
            const float shade = std::clamp((20 * std::log10(levels[bin] + 1e-9f) + 95) / 85, 0.0f, 1.0f);
            const auto part = [](float value) {
                return static_cast<std::uint8_t>(255 * std::min(1.0f, value));
            };
            // Different powers let red rise first and green later, while blue gains its second
            // part only near the top, so colour as well as brightness shows the level.
            picture.At(left + x, top + y) = {part(std::pow(shade, 0.8f)), part(std::pow(shade, 1.7f)),
                                             part(0.35f * shade + 0.5f * std::pow(shade, 6.0f))};
        }
    }
    // Drawn after the spectra, which would otherwise paint over these marks. The row inverts the
    // scale above: 1000 Hz lands on row 81.
    for (const float hertz : {100.0f, 1000.0f, 10000.0f})
        for (int x = 0; x < 8; ++x)
            picture.At(left + x, top + static_cast<int>(High * (1 - std::log(hertz / 40) /
                                                                        std::log(500.0f)))) = {255, 255, 255};
}

} // namespace

int main(int count, char** words) try {
    if (count < 3)
        throw std::invalid_argument("lookatsounds FOLDER CLIP..");
    std::filesystem::create_directories(words[1]);
    // Rounds up, so a started row counts: four clips need (4 + 2) / 3 = 2 rows.
    const int rows = (count - 2 + Columns - 1) / Columns;
    Picture picture{Columns * (Wide + Gap), std::max(1, rows) * (High + Top + Gap)};
    for (int i = 2; i < count; ++i) {
        const sound::Clip clip(words[i]);
        const std::string name = std::filesystem::path(words[i]).stem();
        const std::vector<float> samples = Left(clip);
        // Cells fill from left to right, then downwards: the fifth clip starts at 466, 236.
        const int left = (i - 2) % Columns * (Wide + Gap), top = (i - 2) / Columns * (High + Top + Gap);
        DrawWave(picture, left, top, samples);
        DrawSpectra(picture, left, top + Top, samples);
        WriteWav(std::filesystem::path(words[1]) / (name + ".wav"), clip.Samples(), clip.Channels());
        // The projection only decides which sample wins; the sample itself comes back with its
        // sign, hence the second abs when printing.
        const float peak = std::ranges::max(samples, {}, [](float x) { return std::abs(x); });
        std::printf("%d.%d %-20s %6.2f s  peak %5.1f dB  middle %5.0f, %5.0f, %5.0f Hz at once, after 0.05 s "
                    "and 0.3 s\n",
                    (i - 2) / Columns + 1, (i - 2) % Columns + 1, name.c_str(), clip.Seconds(),
                    20 * std::log10(std::abs(peak)), Colour(samples, 0), Colour(samples, 0.05f),
                    Colour(samples, 0.3f));
    }
    const std::string file = std::filesystem::path(words[1]) / "sounds.png";
    // A row is width * 3 bytes, as a Pixel is three bytes. The writer returns zero on failure,
    // which becomes exit code 1.
    return stbi_write_png(file.c_str(), picture.width, picture.height, 3, picture.pixels.data(),
                          picture.width * 3) != 0
               ? 0
               : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}

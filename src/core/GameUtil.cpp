#include "core/GameUtil.h"

#include "engine/base/DateText.h"
#include "engine/base/Numbers.h"
#include "engine/base/Words.h"
#include "engine/world/World.h"

#include <cstdio>
#include <numeric>
#include <sys/utsname.h>

int GameUtil::ToInt(std::string_view text) { return ReadNumber<int>(text).value_or(0); }

float GameUtil::ToFloat(std::string_view text) {
    const std::size_t comma = text.find(',');
    if (comma == std::string_view::npos)
        return ReadNumber<float>(text).value_or(0);
    if (text.find_first_of("0123456789") > comma || text.find(',', text.find('.')) != std::string_view::npos)
        return 0;
    std::string plain(text);
    std::erase(plain, ',');
    return ToFloat(plain);
}

Date GameUtil::ToDateTime(std::string_view text) { return ReadDate(text).value_or(Date{}); }

glm::vec2 GameUtil::ToVector2(std::string_view text) {
    const std::vector<std::string> parts = Split(text, ',');
    return parts.size() == 2 ? glm::vec2(ToFloat(parts[0]), ToFloat(parts[1])) : glm::vec2(0);
}

glm::vec3 GameUtil::ToVector3(std::string_view text) {
    std::string plain(text);
    std::erase_if(plain, [](char sign) { return sign == '(' || sign == ')'; });
    const std::vector<std::string> parts = Split(plain, ',');
    return parts.size() == 3 ? glm::vec3(ToFloat(parts[0]), ToFloat(parts[1]), ToFloat(parts[2]))
                             : glm::vec3(0);
}

std::vector<std::string> GameUtil::ToListString(std::string_view text, char separator) {
    return Split(text, separator);
}

int GameUtil::Odds(std::span<const int> weights) {
    const std::int64_t sum = std::accumulate(weights.begin(), weights.end(), std::int64_t{0});
    if (sum <= 0)
        return 0;
    Random& random = World::Current().random;
    const std::uint64_t drawn = std::uint64_t{random.Next()} << 32 | random.Next();
    auto rest = static_cast<std::int64_t>(drawn % static_cast<std::uint64_t>(sum));
    for (std::size_t i = 0; i < weights.size(); ++i)
        if ((rest -= weights[i]) < 0)
            return static_cast<int>(i);
    return 0;
}

int GameUtil::GetRandom(int min, int max) { return World::Current().random.Range(min, max); }

std::vector<int> GameUtil::GetRandom(int count, int minNum, int maxNum) {
    std::vector<int> numbers;
    const std::int64_t most = std::min<std::int64_t>(count, std::int64_t{maxNum} - minNum);
    while (static_cast<std::int64_t>(numbers.size()) < most)
        if (const int number = GetRandom(minNum, maxNum); std::ranges::find(numbers, number) == numbers.end())
            numbers.push_back(number);
    return numbers;
}

std::vector<glm::vec3> GameUtil::GenerateSplinePoints(std::vector<glm::vec3> points, float step,
                                                      bool uniform) {
    if (points.size() <= 2)
        return points.size() == 2 ? std::move(points) : std::vector<glm::vec3>();
    if (!(step > 0))
        step = 0.01f;
    std::vector<glm::vec3> samples;
    const std::size_t last = points.size() - 1;
    float t = 0;
    for (std::size_t i = 0; i < last; ++i, t -= 1) {
        const glm::vec3 a = points[i], b = points[i + 1];
        const glm::vec3 out = i == 0 ? b - a : 0.5f * (b - points[i - 1]);
        const glm::vec3 in = i + 1 < last ? 0.5f * (points[i + 2] - a) : b - a;
        while (t < 1) {
            const float t2 = t * t, t3 = t2 * t;
            samples.push_back((2 * t3 - 3 * t2 + 1) * a + (t3 - 2 * t2 + t) * out + (3 * t2 - 2 * t3) * b +
                              (t3 - t2) * in);
            const glm::vec3 speed = (6 * t2 - 6 * t) * a + (3 * t2 - 4 * t + 1) * out + (6 * t - 6 * t2) * b +
                                    (3 * t2 - 2 * t) * in;
            t += uniform ? step / glm::length(speed) : step;
        }
    }
    samples.push_back(points[last]);
    return samples;
}

float GameUtil::LinearTranfer(float value, float inA, float inB, float outA, float outB) {
    return ((value - inB) * outA + (inA - value) * outB) / (inA - inB);
}

std::string GameUtil::FormatBytes(std::int64_t done, std::int64_t total) {
    if (done < 0 || total < 0)
        return "";
    if (total < 512)
        return std::to_string(done) + "B / " + std::to_string(total) + " B";
    const auto [unit, shift] = total < 512 << 10   ? std::pair(" KB", 0)
                               : total < 512 << 20 ? std::pair(" MB", 10)
                                                   : std::pair(" GB", 20);
    const auto write = [unit = unit, shift = shift](std::int64_t bytes) {
        const std::int64_t value = bytes >> shift, hundredths = ((value % 1024) * 100 + 512) / 1024;
        const std::string cents = std::to_string(100 + hundredths % 100).substr(1);
        return std::to_string(value / 1024 + hundredths / 100) + "." + cents + unit;
    };
    return write(done) + " / " + write(total);
}

std::string GameUtil::ToNickName(std::string_view text) { return Split(text, '*').front(); }

std::string GameUtil::ToCountryID(std::string_view text) {
    const std::vector<std::string> parts = Split(text, '*');
    const std::optional<int> id = parts.size() < 2 ? std::nullopt : ReadNumber<int>(parts[1]);
    return id && 0 <= *id && *id <= 53 ? parts[1] : "0";
}

std::vector<std::string> GameUtil::GetVersionNumbers() {
    utsname system{};
    return uname(&system) == 0 ? Split(system.release, '.') : std::vector<std::string>();
}

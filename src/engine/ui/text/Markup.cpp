#include "engine/ui/text/Markup.h"

#include <charconv>

namespace ui {

namespace {

std::optional<Colour> ReadColour(std::string_view hex) {
    std::uint32_t value = 0;
    if (!hex.starts_with('#') || (hex.size() != 7 && hex.size() != 9) ||
        std::from_chars(hex.data() + 1, hex.data() + hex.size(), value, 16).ptr != hex.data() + hex.size())
        return {};
    if (hex.size() == 7)
        value |= 0xFF000000; // with nine signs the transparency comes first
    return Colour{static_cast<std::uint8_t>(value >> 16), static_cast<std::uint8_t>(value >> 8),
                  static_cast<std::uint8_t>(value), static_cast<std::uint8_t>(value >> 24)};
}

class Reader {
public:
    explicit Reader(bool isBold) { looks_.push_back({"", {"", {}, 0, isBold}}); }

    void Text(std::string_view text) {
        if (result.runs.empty() || result.runs.back().text.empty() || hasChanged_)
            result.runs.push_back(looks_.back().run);
        hasChanged_ = false;
        result.runs.back().text += text;
    }

    /// False: no tag, but text in brackets.
    bool Tag(std::string_view tag) {
        const bool ends = tag.starts_with('/');
        const std::string_view name = tag.substr(ends, tag.find('=') - ends);
        if (name != "color" && name != "size" && name != "b")
            return false;
        hasChanged_ = true;
        if (!ends)
            return Begin(name, tag.substr(std::min(tag.size(), name.size() + 1)));
        if (looks_.size() == 1 || looks_.back().tag != name)
            result.fault = "[" + std::string(tag) + "] ends nothing";
        else
            looks_.pop_back();
        return true;
    }

    Markup Finish() {
        if (looks_.size() > 1 && result.fault.empty())
            result.fault = "[" + looks_.back().tag + "] has no end";
        return std::move(result);
    }

    Markup result;

private:
    bool Begin(std::string_view name, std::string_view value) {
        Look look{std::string(name), looks_.back().run};
        if (name == "b") {
            look.run.isBold = true;
        } else if (name == "color") {
            if (const auto colour = ReadColour(value))
                look.run.colour = colour;
            else
                result.fault = "'" + std::string(value) + "' is no colour";
        } else if (std::from_chars(value.data(), value.data() + value.size(), look.run.size).ec !=
                       std::errc() ||
                   !(look.run.size >= 1 && look.run.size <= 400)) {
            look.run.size = 0;
            result.fault = "'" + std::string(value) + "' is no size";
        }
        looks_.push_back(std::move(look));
        return true;
    }

    struct Look {
        std::string tag;
        TextRun run;
    };
    std::vector<Look> looks_; ///< one inside the other
    bool hasChanged_ = false;
};

} // namespace

Markup Markup::Read(std::string_view text, bool isBold) {
    Reader reader(isBold);
    while (!text.empty()) {
        const std::size_t special = std::min(text.find_first_of("[\\"), text.size());
        reader.Text(text.substr(0, special));
        text.remove_prefix(special);
        if (text.empty())
            break;
        const std::size_t end = text.find(']');
        if (text.starts_with("\\[")) {
            reader.Text("[");
            text.remove_prefix(2);
        } else if (text[0] == '[' && end != text.npos && reader.Tag(text.substr(1, end - 1))) {
            text.remove_prefix(end + 1);
        } else {
            reader.Text(text.substr(0, 1));
            text.remove_prefix(1);
        }
    }
    return reader.Finish();
}

std::string Markup::Escape(std::string_view text) {
    std::string escaped;
    for (const char sign : text) {
        if (sign == '[')
            escaped += '\\';
        escaped += sign;
    }
    return escaped;
}

} // namespace ui

#include "Order.h"

#include <sstream>
#include <stdexcept>

namespace {

constexpr const char* manual = R"(picture FILE.png model|template|scene NAME [parameter=value ..] [option ..]
  from X Y Z    the eye; without it a scene is drawn by its own cameras, if it has any
  to X Y Z      what it looks at
  lens DEGREES  vertical field of view, 45
  time NAME     noon, dusk, night, snow
  after SECONDS that the world lives before the picture
  size W H      1280 720
  scope         through the rifle's scope
  window NAME   with this window on top, such as UI/ShopPanel
  language CODE in which it speaks, EN)";

glm::vec3 ReadPlace(std::istream& words) {
    glm::vec3 place;
    words >> place.x >> place.y >> place.z;
    return place;
}

} // namespace

Order Order::Read(const std::vector<std::string>& all) {
    std::stringstream words;
    for (const std::string& word : all)
        words << word << ' ';
    Order order;
    words >> order.file >> order.kind >> order.name;
    const bool isKnown = order.kind == "model" || order.kind == "template" || order.kind == "scene";
    for (std::string word; words >> word;) {
        if (word.find('=') != std::string::npos)
            order.settings += (order.settings.empty() ? "" : " ") + word;
        else if (word == "from")
            order.from = ReadPlace(words);
        else if (word == "to")
            order.to = ReadPlace(words);
        else if (word == "lens")
            words >> order.lens;
        else if (word == "time")
            words >> order.time;
        else if (word == "after")
            words >> order.after;
        else if (word == "size")
            words >> order.size.x >> order.size.y;
        else if (word == "scope")
            order.scope = true;
        else if (word == "window")
            words >> order.window;
        else if (word == "language")
            words >> order.language;
        else
            words.setstate(std::ios::failbit);
        if (words.fail())
            throw std::runtime_error("'" + word + "' is no option, or lacks a value.\n" + manual);
    }
    if (!isKnown || order.name.empty())
        throw std::runtime_error(manual);
    if (order.lens < 1 || order.lens > 170 || order.size.x < 1 || order.size.y < 1)
        throw std::runtime_error("a lens has 1 to 170 degrees, a picture at least one pixel");
    return order;
}

/*
 * Constructing an Opening files its function under window and variant, and PayloadOf calls that
 * function anew at each request.
 */
#include "Opening.h"
#include "core/PanelName.h"

namespace {

auto& Openings() {
    // Built on first use, so that global openings in other files can register in whatever order
    // those files are initialised.
    static std::map<std::pair<PanelName, std::string>, std::function<std::any()>> all;
    return all;
}

} // namespace

Opening::Opening(PanelName window, std::string variant, std::function<std::any()> payload) {
    Openings()[{window, std::move(variant)}] = std::move(payload);
}

std::any Opening::PayloadOf(PanelName window, const std::string& variant) {
    if (const auto found = Openings().find({window, variant}); found != Openings().end())
        return found->second();
    if (!variant.empty())
        throw std::invalid_argument(std::string(NameOf(window)) + " has no opening '" + variant + "'");
    return {};
}

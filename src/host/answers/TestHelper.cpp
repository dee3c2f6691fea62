/*
 * Passes a request on to the current host, if there is one, and answers whether there was; the
 * platform has no effect here.
 */
#include "host/answers/TestHelper.h"

#include "host/HostService.h"

namespace UCommonModule {

bool TestHelper::invoke(std::string_view action, std::string_view, const desk::Fields& fields,
                        desk::Reply reply) {
    HostService* host = HostService::Current();
    if (host)
        host->Ask(action, fields, std::move(reply));
    return host;
}

bool TestHelper::redirect(std::string_view action, std::string_view platform, desk::Fields fields,
                          desk::Reply reply) {
    // The fields came by value, so the caller's map stays without the mark.
    fields["server_redirect"] = "1";
    return invoke(action, platform, fields, std::move(reply));
}

} // namespace UCommonModule

#include "engine/base/Process.h"

#include <csignal>
#include <fcntl.h>
#include <unistd.h>

namespace process {
namespace {

constexpr int Ends[] = {SIGTERM, SIGINT, SIGHUP};
volatile std::sig_atomic_t haveCome = 0;

} // namespace

void GuardStreams() {
    int file = 0;
    while (file >= 0 && file <= STDERR_FILENO)
        file = open("/dev/null", O_RDWR);
    close(file);
    std::signal(SIGPIPE, SIG_IGN);
}

EndSignals::EndSignals() {
    for (const int signal : Ends)
        if (std::signal(signal, [](int) { haveCome = 1; }) == SIG_IGN)
            std::signal(signal, SIG_IGN);
}

EndSignals::~EndSignals() {
    for (const int signal : Ends)
        if (std::signal(signal, SIG_DFL) == SIG_IGN)
            std::signal(signal, SIG_IGN);
    haveCome = 0;
}

bool EndSignals::HaveCome() { return haveCome != 0; }

} // namespace process

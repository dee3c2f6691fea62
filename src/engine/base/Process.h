#pragma once

/// How a program gets on with whoever has started it.
namespace process {

/// The first thing in `main`. Standard streams that were closed lead nowhere from now on; otherwise the next
/// files that are opened would get their numbers, and whatever is printed. A log that nobody reads any more
/// is no reason to end.
void GuardStreams();

/// While it lives, SIGTERM, SIGINT and SIGHUP only ask the program to end, as often as they come: whoever
/// runs the frames looks here. One that was ignored before, as `nohup` wants it, stays so.
class EndSignals {
public:
    EndSignals();
    ~EndSignals();
    EndSignals(const EndSignals&) = delete;
    EndSignals& operator=(const EndSignals&) = delete;

    static bool HaveCome();
};

} // namespace process

/*
 * Checks the guards around standard streams, broken pipes and signals to end. What could kill the
 * process or spoil its streams runs in a forked child.
 */
#include "engine/base/Process.h"

#include <gtest/gtest.h>

#include <csignal>
#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

/// In a process of its own. False also when that is killed.
bool HoldsInAChild(bool (*what)()) {
    const pid_t child = fork();
    // _exit skips the exit handlers and buffered output that the child has inherited from the test
    // program.
    if (child == 0)
        _exit(what() ? 0 : 1);
    int end = 0;
    waitpid(child, &end, 0);
    return end == 0;
}

TEST(Process, NoFileGetsTheNumberOfAClosedStandardStream) {
    EXPECT_TRUE(HoldsInAChild([] {
        close(STDIN_FILENO);
        close(STDERR_FILENO);
        process::GuardStreams();
        // open takes the lowest free number, which would be 0 here if the guard had left the
        // closed streams empty.
        return open("/dev/null", O_WRONLY) > STDERR_FILENO;
    }));
}

TEST(Process, OutlivesTheReaderOfItsLog) {
    EXPECT_TRUE(HoldsInAChild([] {
        int ends[2];
        process::GuardStreams();
        return pipe(ends) == 0 && close(ends[0]) == 0 && write(ends[1], "!", 1) == -1;
    }));
}

TEST(Process, IsAskedToEndByEachSignalThatWasNotIgnored) {
    for (const int signal : {SIGTERM, SIGINT, SIGHUP}) {
        const process::EndSignals signals;
        EXPECT_FALSE(process::EndSignals::HaveCome());
        raise(signal);
        // The second signal shows that the handler stays in place after the first.
        raise(signal);
        EXPECT_TRUE(process::EndSignals::HaveCome()) << signal;
    }
    std::signal(SIGHUP, SIG_IGN);
    {
        const process::EndSignals signals;
        raise(SIGHUP);
        EXPECT_FALSE(process::EndSignals::HaveCome());
    }
    // signal returns the setting it replaces, so this also proves that the ignored signal was left
    // alone.
    EXPECT_EQ(std::signal(SIGHUP, SIG_DFL), SIG_IGN);
}

} // namespace

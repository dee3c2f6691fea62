#pragma once

#include <chrono>
#include <csignal>
#include <fcntl.h>
#include <functional>
#include <random>
#include <sys/wait.h>
#include <system_error>
#include <thread>
#include <unistd.h>

/// Lets work run in a process of its own, again and again, and kills it at a random moment each time.
class Killing {
public:
    using Tell = std::function<void(int)>;

    /// `work` goes on for ever and tells a number for each piece that it has finished. The first time and
    /// every second one after it, it is killed only after its first piece: on a busy machine it would
    /// otherwise never get that far.
    void Run(const std::function<void(const Tell&)>& work) {
        int ends[2];
        if (pipe2(ends, O_CLOEXEC) != 0)
            throw std::system_error(errno, std::generic_category(), "pipe");
        fcntl(ends[1], F_SETPIPE_SZ, 1 << 20);
        const pid_t child = fork();
        if (child < 0)
            throw std::system_error(errno, std::generic_category(), "fork");
        if (child == 0)
            Work(work, ends[1]);
        close(ends[1]);
        const auto hear = [&] { return read(ends[0], &told, sizeof told) == sizeof told; };
        if (runs_++ % 2 == 0)
            hear();
        std::this_thread::sleep_for(std::chrono::microseconds(chance_() % 10'000));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        while (hear()) {
        }
        close(ends[0]);
    }

    int told = 0; ///< the last number, in any run

private:
    [[noreturn]] static void Work(const std::function<void(const Tell&)>& work, int pipe) noexcept {
        work([pipe](int number) {
            if (write(pipe, &number, sizeof number) != sizeof number)
                _exit(1);
        });
        _exit(1);
    }

    std::random_device chance_;
    int runs_ = 0;
};

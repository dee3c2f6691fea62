#include "life/Writes.h"

#include "engine/files/Preferences.h"

#include <atomic>
#include <csignal>
#include <cstddef>
#include <cstdio>
#include <fcntl.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

namespace {

std::atomic<int> counted = 0;
int fatal = 0;
bool isForgotten = false;

bool IsNextFatal() { return ++counted == fatal; }

[[noreturn]] void Die() {
    while (true)
        kill(getpid(), SIGKILL);
}

} // namespace

void Writes::Count(int number) {
    fatal = number;
    counted = 0;
}

int Writes::Counted() { return counted; }
void Writes::Forget() {
    isForgotten = true;
    // A flush would wait for the thread that writes. A forked program has none, and its lock may be taken for
    // ever.
    static const Preferences::OneFlush never;
}

// In the place of the C library's.
extern "C" {

ssize_t write(int file, const void* bytes, std::size_t count) {
    struct stat about {};
    const bool isFile = fstat(file, &about) == 0 && S_ISREG(about.st_mode);
    if (isFile && isForgotten)
        return static_cast<ssize_t>(count);
    const bool isFatal = isFile && IsNextFatal();
    const long written = syscall(SYS_write, file, bytes, isFatal ? count / 2 : count);
    if (isFatal)
        Die();
    return written;
}

int rename(const char* from, const char* to) noexcept {
    if (isForgotten)
        return 0;
    if (IsNextFatal())
        Die();
    return static_cast<int>(syscall(SYS_renameat, AT_FDCWD, from, AT_FDCWD, to));
}
}

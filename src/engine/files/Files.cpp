#include "engine/files/Files.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <system_error>
#include <unistd.h>

namespace {

[[noreturn]] void Fail(const std::filesystem::path& path) {
    throw std::system_error(errno, std::generic_category(), path.string());
}

void WriteAndSync(const std::filesystem::path& path, std::string_view bytes, int rights) {
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, rights);
    if (file < 0)
        Fail(path);
    bool good = true;
    while (good && !bytes.empty()) {
        const ssize_t written = write(file, bytes.data(), bytes.size());
        good = written > 0 || errno == EINTR;
        bytes.remove_prefix(written > 0 ? static_cast<std::size_t>(written) : 0);
    }
    good = good && fsync(file) == 0;
    const int problem = errno;
    close(file);
    if (!good) {
        errno = problem;
        Fail(path);
    }
}

} // namespace

std::filesystem::path PathOf(std::string_view address) {
    constexpr std::string_view scheme = "file://", inPackage = "!assets/";
    if (address.starts_with(scheme))
        address.remove_prefix(scheme.size());
    std::string path(address);
    if (const auto at = path.find(inPackage); at != std::string::npos)
        path.replace(at, inPackage.size(), "/");
    return path;
}

std::optional<std::string> ReadFile(std::string_view address) {
    const int file = open(PathOf(address).c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0)
        return std::nullopt;
    std::string bytes;
    ssize_t got = 0;
    do {
        const std::size_t before = bytes.size();
        bytes.resize(before + std::max<std::size_t>(before, 64 << 10));
        got = read(file, bytes.data() + before, bytes.size() - before);
        bytes.resize(before + static_cast<std::size_t>(std::max<ssize_t>(got, 0)));
    } while (got > 0);
    close(file);
    return got < 0 ? std::nullopt : std::optional(std::move(bytes));
}

void WriteFile(const std::filesystem::path& path, std::string_view bytes, int rights) {
    const std::filesystem::path next = path.string() + ".new";
    try {
        WriteAndSync(next, bytes, rights);
        std::filesystem::rename(next, path);
    } catch (...) {
        std::error_code ignored;
        std::filesystem::remove(next, ignored);
        throw;
    }
    SyncFolder(path.parent_path());
}

void SyncFolder(const std::filesystem::path& folder) {
    const int file = open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0)
        return;
    fsync(file);
    close(file);
}

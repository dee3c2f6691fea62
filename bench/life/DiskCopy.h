#pragma once

#include <filesystem>

/// The disk of a `ScriptedPlayer` as it was when this was made, to be had back any number of times.
class DiskCopy {
public:
    DiskCopy();
    ~DiskCopy();
    DiskCopy(const DiskCopy&) = delete;
    DiskCopy& operator=(const DiskCopy&) = delete;

    static std::filesystem::path Home(); ///< the disk itself
    const std::filesystem::path& Folder() const { return folder_; }
    void Restore() const; ///< while no program runs

private:
    const std::filesystem::path folder_;
};

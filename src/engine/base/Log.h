#pragma once

#include <string>
#include <string_view>
#include <vector>

enum class LogLevel { Information, Warning, Error };

struct LogLine {
    LogLevel level;
    bool byDesign; ///< written at the error level because a rule of the game wants it there
    std::string text;
};

/// What the game tells its developers: `Log::Warning("Guard.json: no such clip")`. Any thread may write. The
/// terminal shows warnings and real errors, the file holds everything.
class Log {
public:
    static void Information(std::string_view text) {
        Write({LogLevel::Information, false, std::string(text)});
    }
    static void Warning(std::string_view text) { Write({LogLevel::Warning, false, std::string(text)}); }
    static void Error(std::string_view text) { Write({LogLevel::Error, false, std::string(text)}); }
    /// An error line that is no fault: checks for errors do not count it.
    static void ErrorByDesign(std::string_view text) { Write({LogLevel::Error, true, std::string(text)}); }

    /// Starts the file anew. A file that cannot be written is no error: the terminal remains.
    static void OpenFile(const std::string& path);

private:
    static void Write(const LogLine& line);
};

/// Collects what is logged while it lives, from all threads:
///     LogWatch log;
///     ...
///     EXPECT_EQ(log.Errors(), std::vector<std::string>{});
class LogWatch {
public:
    LogWatch();
    ~LogWatch();
    LogWatch(const LogWatch&) = delete;
    LogWatch& operator=(const LogWatch&) = delete;

    std::vector<LogLine> Lines() const;
    std::vector<std::string> Errors() const; ///< without those by design
    bool Has(std::string_view part) const;   ///< in a line of any level

private:
    friend class Log;
    std::vector<LogLine> lines_;
};

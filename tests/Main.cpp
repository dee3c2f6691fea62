// By itself a test program is an ordinary one of googletest. `./test` starts it with three words,
//     core_tests FOLDER PART PARTS
// and then its cases share a process, for the game starts much faster where it ran before. A case that
// crashes is named, and those after it run in another process.

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <new>
#include <regex>
#include <span>
#include <string>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <system_error>
#include <unistd.h>
#include <vector>

namespace {

using Case = const testing::TestInfo*;

constexpr unsigned LongestCase = 900; ///< seconds; what takes longer hangs

/// Written in the process of the cases, and read by the one that waits for it.
struct Diary {
    struct Entry {
        Case test;
        bool hasFailed, hasEnded;
    };
    std::array<Entry, 4096> entries;
    std::size_t begun;
};

class Diarist : public testing::EmptyTestEventListener {
public:
    explicit Diarist(Diary& diary) : diary_(diary) {}

private:
    void OnTestStart(const testing::TestInfo& test) override {
        diary_.entries.at(diary_.begun++).test = &test;
        alarm(LongestCase);
    }
    void OnTestPartResult(const testing::TestPartResult& result) override {
        if (result.failed() && diary_.begun > 0)
            diary_.entries[diary_.begun - 1].hasFailed = true;
    }
    void OnTestEnd(const testing::TestInfo&) override { diary_.entries[diary_.begun - 1].hasEnded = true; }

    Diary& diary_;
};

Diary& SharedDiary() {
    static void* const memory =
        mmap(nullptr, sizeof(Diary), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    if (memory == MAP_FAILED)
        throw std::bad_alloc();
    return *static_cast<Diary*>(memory);
}

/// False when something went wrong of which the diary does not tell.
bool RunInProcess(const std::vector<Case>& cases) {
    std::string filter;
    for (const Case test : cases)
        filter += std::string(test->test_suite_name()) + "." + test->name() + ":";
    SharedDiary() = {};
    std::fflush(nullptr);
    const pid_t child = fork();
    if (child == 0) {
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        GTEST_FLAG_SET(filter, filter);
        testing::UnitTest::GetInstance()->listeners().Append(new Diarist(SharedDiary()));
        const bool hasFailed = RUN_ALL_TESTS() != 0;
        std::exit(hasFailed && std::ranges::none_of(SharedDiary().entries, &Diary::Entry::hasFailed));
    }
    int end = 1;
    if (child < 0 || waitpid(child, &end, 0) != child)
        throw std::system_error(errno, std::generic_category(), "a process for cases");
    return end == 0;
}

std::vector<Case> FailuresOf(const std::vector<Case>& cases) {
    const bool isSound = RunInProcess(cases);
    const std::span begun = std::span(SharedDiary().entries).first(SharedDiary().begun);
    const bool hasCrashed = !begun.empty() && !begun.back().hasEnded;
    std::vector<Case> failed, others = cases;
    for (const Diary::Entry& entry : begun) {
        const bool isToBlame = entry.hasFailed || !entry.hasEnded;
        if (isToBlame)
            failed.push_back(entry.test);
        if (isToBlame || hasCrashed)
            std::erase(others, entry.test);
    }
    const auto run = [&failed](const std::vector<Case>& more) {
        if (!more.empty())
            std::ranges::copy(FailuresOf(more), std::back_inserter(failed));
    };
    if (hasCrashed) {
        std::printf("%s did not end\n", failed.back()->name());
        run(others);
    } else if (!isSound && cases.size() > 1) {
        // Something came to light at the end, such as a leak. Each one alone shows whether it is his.
        for (const Case test : others)
            run({test});
    }
    return isSound || !failed.empty() ? failed : cases;
}

/// "gameplay/racing/RaceTest.NobodyWinsAlongTheKerb"
std::string NameOf(const std::string& folder, Case test) {
    const std::string suite = test->test_suite_name();
    return folder + "/" + suite.substr(suite.rfind('/') + 1) + "." + test->name();
}

} // namespace

int main(int count, char** words) {
    const bool isPart = count == 4;
    if (isPart)
        GTEST_FLAG_SET(brief, true);
    testing::InitGoogleTest(&count, words);
    if (!isPart)
        return RUN_ALL_TESTS();

    const std::string folder = words[1];
    const int part = std::stoi(words[2]), parts = std::stoi(words[3]);
    const char* wanted = std::getenv("CASES");
    const std::regex pattern(wanted ? wanted : "");
    std::vector<Case> cases;
    int number = 0;
    const testing::UnitTest& all = *testing::UnitTest::GetInstance();
    for (int i = 0; i < all.total_test_suite_count(); ++i)
        for (int j = 0; j < all.GetTestSuite(i)->total_test_count(); ++j)
            if (const Case test = all.GetTestSuite(i)->GetTestInfo(j);
                std::regex_search(NameOf(folder, test), pattern) && ++number % parts == part % parts)
                cases.push_back(test);

    const std::vector<Case> failed = cases.empty() ? cases : FailuresOf(cases);
    for (const Case test : failed)
        std::printf("FAILED: %s\n", NameOf(folder, test).c_str());
    std::printf("%zu cases\n", cases.size());
    return !failed.empty();
}

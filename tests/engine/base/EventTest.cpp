/*
 * Checks how an event keeps and calls its handlers, above all when a handler changes the list
 * during a raise. Handlers pair an object with a method, and two are equal if both parts are. The
 * objects append letters to a shared string, whose order shows who was called and when.
 */
#include "engine/base/Event.h"

#include <gtest/gtest.h>

namespace {

class Radio : public Referable {
public:
    explicit Radio(std::string& heard, char name = 'a') : heard_(heard), name_(name) {}
    void Hear(int) { heard_ += name_; }
    void Shout(int) { heard_ += static_cast<char>(std::toupper(name_)); }
    void Fail(int) { throw std::runtime_error("static"); }

private:
    std::string& heard_;
    char name_;
};

TEST(Event, RemovesTheLastEqualHandler) {
    std::string heard;
    Radio radio(heard);
    Event<int> shot;
    shot.Add({&radio, &Radio::Hear});
    shot.Add({&radio, &Radio::Shout});
    shot.Add({&radio, &Radio::Hear});
    // Taking away the first equal handler instead would leave "Aa".
    shot.Remove({&radio, &Radio::Hear});
    shot.Raise(1);
    EXPECT_EQ(heard, "aA");
}

/// Changes the list while it is walked.
class Meddler : public Referable {
public:
    Meddler(Event<int>& shot, std::unique_ptr<Radio>& victim, Radio& other)
        : shot_(shot), victim_(victim), other_(other) {}
    // Runs first in the raise: destroys an object whose handler is still to come, removes a later
    // handler and adds a new one.
    void Meddle(int) {
        victim_.reset();
        shot_.Remove({&other_, &Radio::Hear});
        shot_.Add({&other_, &Radio::Shout});
    }

private:
    Event<int>& shot_;
    std::unique_ptr<Radio>& victim_;
    Radio& other_;
};

TEST(Event, ARaiseWalksTheListAsItStoodButSkipsTheDead) {
    std::string heard;
    Event<int> shot;
    auto victim = std::make_unique<Radio>(heard, 'v');
    Radio other(heard, 'o');
    Meddler meddler(shot, victim, other);
    shot.Add({&meddler, &Meddler::Meddle});
    shot.Add({victim.get(), &Radio::Hear});
    shot.Add({&other, &Radio::Hear});
    shot.Raise(1);
    EXPECT_EQ(heard, "o");
    // Without this, the second raise would meddle again and put one more Shout on the list.
    shot.Remove({&meddler, &Meddler::Meddle});
    shot.Raise(1);
    EXPECT_EQ(heard, "oO");
    shot.Add({&other, &Radio::Fail});
    EXPECT_THROW(shot.Raise(1), std::runtime_error);
}

} // namespace

/*
 * Checks the mail window from a letter's arrival to its payment. Post replaces the server's list
 * of letters, and Open shows the window and runs long enough for the answer to be drawn. The other
 * scripted reply, for deleting letters, can be refused, and the connection can be cut, so that the
 * tests see when a reward is paid, when it is withheld and that it isn't paid twice.
 */
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "engine/base/DateText.h"
#include "engine/ui/Ui.h"
#include "host/HostService.h"
#include "rules/liveops/gifts/MailMgr.h"
#include "support/GameTest.h"

namespace {

class MailTest : public GameTest {
protected:
    static constexpr PanelName Window = PanelName::MailWindows, Bar = PanelName::ZhuangtaiWindow;
    static constexpr const char* Collect = "list_mail[0].btn_confirm";

    static HostService& Host() { return *HostService::Current(); }
    // Takes the letters as JSON without the outer brackets, separated by commas, so a test can
    // also slip in an entry that is no letter.
    static void Post(const std::string& mails) {
        Host().scripts["getAllMailListT"].text = R"({"status": 1, "data": [)" + mails + "]}";
    }
    void Open() {
        Show(Window);
        Run(0.6);
    }
    // Coins and diamonds are summed because the test only asks that the welcome letter pays
    // something, not in which of the two.
    static int Purse() { return Count(ItemType::Coin) + Count(ItemType::Diamond); }
};

TEST_F(MailTest, TheWelcomeLetterIsAnnouncedPaidAndGone) {
    const int before = Purse();
    Show(Bar);
    Run(0.2);
    EXPECT_TRUE(Sees(Bar, "btn_mail.badge"));
    Tap(Bar, "btn_mail");
    EngineNotifications::RaiseMailsAlert(); // takes no answer from the window
    Run(0.2);
    Tap(Window, Collect, 2);
    AwaitWindow(PanelName::GetRewardWindow);
    const int paid = Purse();
    EXPECT_GT(paid, before);
    Run(0.5);
    EXPECT_FALSE(Sees(Bar, "btn_mail.badge") || Sees(PanelName::BuyBgWindow) || Sees(PanelName::TipWindow));
    EXPECT_EQ(TextOf(Window, Collect), "Collected");

    Post(R"({"id": "news"})");
    Run(10.5);
    EXPECT_TRUE(Sees(Bar, "btn_mail.badge")) << "the bar asks again by itself";

    Restart();
    Open();
    EXPECT_TRUE(Sees(Window, "text_nomail"));
    EXPECT_EQ(Purse(), paid);
    Press("Escape");
    AwaitGone(Window);
}

TEST_F(MailTest, ALetterIsPaidOnceEvenIfItStays) {
    const int before = Count(ItemType::Diamond);
    // The server refuses to delete the letter, so it is still listed after it has been paid. The
    // reply is set up again after the restart to bring back the same id 7.
    const auto open = [this] {
        Post(R"({"id": 7, "value": {"data": ["Item_101_50"]}})");
        Host().scripts["delMails"].text = R"({"status": 0})";
        Open();
    };
    open();
    // Without a connection the tap must end in a tip and pay nothing; the letter stays open to be
    // collected later.
    Host().haveInternet = false;
    Tap(Window, Collect);
    EXPECT_TRUE(Sees(PanelName::TipWindow));
    EXPECT_EQ(Count(ItemType::Diamond), before);

    Host().haveInternet = true;
    AwaitGone(PanelName::TipWindow);
    Tap(Window, Collect, 2);
    EXPECT_EQ(Count(ItemType::Diamond), before + 50);
    Restart();
    open();
    EXPECT_FALSE(CanTap(Window, Collect));
    EXPECT_EQ(TextOf(Window, Collect), "Collected");
}

TEST_F(MailTest, EachLetterShowsWhatCanBeReadOfIt) {
    struct Case {
        std::string fields, time, rewards;
    };
    const std::int64_t someday = 1'778'000'000; // in May 2026
    // The clock stands 30 h after someday, which makes "1 d ago" for letters of that moment. The
    // other time lies 28 h minus 330 s after it, so 2 h 5.5 min have passed and the half minute is
    // cut off.
    RestartAt(WriteDate(LocalDate(someday + 30 * 3600)));
    const std::string lately = WriteDate(LocalDate(someday + 28 * 3600 - 330));
    // The time may stand beside the value or in it, and the value may be an object or a text
    // holding JSON. An item without a count or with an unknown number is left out, but an entry
    // that is no text empties the whole reward. A time in the future is shown as none.
    const std::vector<Case> cases{
        {R"("createTime": 1778000000, "value": {"data": ["Item_101_50", "x_201_1"]})", "1 d ago",
         "Diamonds×50,  Plover×1"},
        {R"("value": {"createTime": 1778000000, "data": ["Item_101", "Item_199_1", "Item_102_3"]})",
         "1 d ago", "Coins×3"},
        {R"("value": "{\"data\": [\"Item_102_5\"]}", "start_time": ")" + lately + '"', "2 h 5 min ago",
         "Coins×5"},
        {R"("value": "{\"data\": [", "start_time": "soon")", "", ""},
        {R"("value": {"data": ["Item_102_5", 5], "createTime": 99999999999})", "", ""},
        {R"("value": 5)", "", ""},
    };
    // The list starts with a bare number. It must be passed over without taking up a row, or the
    // indices below would be off by one.
    std::string mails = "3";
    for (const Case& letter : cases)
        mails += R"(, {"title": "[b]Hi", "content": "[size=900]!", )" + letter.fields + '}';
    Post(mails);
    Open();
    for (std::size_t i = 0; i < cases.size(); ++i) {
        const std::string row = "list_mail[" + std::to_string(i) + "].";
        EXPECT_EQ(TextOf(Window, row + "text_time"), cases[i].time) << i;
        EXPECT_EQ(TextOf(Window, row + "text_reward"), cases[i].rewards) << i;
        EXPECT_EQ(Sees(Window, row + "btn_confirm"), !cases[i].rewards.empty()) << i;
    }
    EXPECT_EQ(TextOf(Window, "list_mail[0].text_title"), "[b]Hi");
    for (const std::string text : {"text_title", "text_desc", "text_reward"})
        EXPECT_FALSE(Child<ui::Text>(Window, "list_mail[0]." + text).HasMarkup());
    for (const char* reply : {"", "[]", R"({"status": 0, "data": []})"})
        EXPECT_FALSE(Mail::ReadList(reply)) << reply;
}

} // namespace

/*
 * Fills a poster from a person's row or with question marks. Both ways end in Write, so the labels
 * are the same for either.
 */
#include "screens/fight/posters/WantedPoster.h"

#include "app/ui/Texts.h"
#include "data/rows/Missions.h"

FIELDS(WantedPoster, Gloader_icon, text_name, text_age, text_per, text_price)

void WantedPoster::Show(const WantedManEntity& person) const {
    Gloader_icon->SetIcon(person.npcphoto);
    // Name and occupation go through Texts::Say like the labels; age and money are written as the
    // row has them.
    Write(Texts::Say(person.name), person.age, Texts::Say(person.occupation), person.money);
}

void WantedPoster::ShowUnknown() const {
    Gloader_icon->SetIcon("NpcPhoto/unkonw");
    Write("???", "???", "???", "???");
}

void WantedPoster::Write(const std::string& name, const std::string& age, const std::string& job,
                         const std::string& price) const {
    text_name->SetText(Texts::Say("chapter_name") + name);
    text_age->SetText(Texts::Say("chapter_age") + age);
    text_per->SetText(Texts::Say("chapter_job") + job);
    text_price->SetText(price);
}

/*
 * Gives the terminal its orders for the trial components: encryption through SecurityMgr, glowing
 * models and cutscenes. The latter two act on all components of their type in the world.
 */
#include "main/developer/DeveloperAction.h"
#include "main/developer/trials/SecurityMgr.h"
#include "main/developer/trials/SmallTrials.h"

namespace {

template <class Trial, void (Trial::*operation)()> void OnEach() {
    for (Trial* trial : World::Current().FindAll<Trial>())
        (trial->*operation)();
}

} // namespace

DeveloperActions TrialActions() {
    return {
        {"EncryptionEditor", "encrypts realValue with keyValue into virtualValue",
         [] {
             // The result is left in virtualValue, so it has to be logged separately to appear in
             // the answer.
             SecurityMgr::Instance()->EncryptionEditor();
             Log::Information(SecurityMgr::Instance()->virtualValue);
         }},
        {"DecryptEditor", "decrypts virtualValue with keyValue into realValue",
         [] { SecurityMgr::Instance()->DecryptEditor(); }},
        {"Test_FeiNieEr.Test", "lets the models of these components glow",
         OnEach<Test_FeiNieEr, &Test_FeiNieEr::Test>},
        {"Test_Timeline.PlayCG", "plays the cutscenes of these components",
         OnEach<Test_Timeline, &Test_Timeline::PlayCG>},
    };
}

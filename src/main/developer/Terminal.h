#pragma once

#include "engine/world/Component.h"

/// Takes a developer's orders while the game runs, one line a frame, and answers on the standard output. A
/// word is the name of a DeveloperAction, of a setting to be shown, or gives a setting its value; the values
/// of a line count first. `help` lists them all.
///     ClearSaveable saveableKey=GUID_PVP_SHOW
///     "realValue=two words" EncryptionEditor
class Terminal : public Component {
public:
    int file = 0; ///< the descriptor that it reads, without ever waiting

    /// What the developer gets to read. A line with an unknown word does nothing.
    static std::string Answer(const std::string& line);

    void OnCreated() override;
    void OnFrame() override;

private:
    void Read();

    std::string typed_; ///< and not yet answered
};

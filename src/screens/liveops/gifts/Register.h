#pragma once

/// Makes the windows of the mail and of the seven gifts known.
void RegisterGiftWindows();

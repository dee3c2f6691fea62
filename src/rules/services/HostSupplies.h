#pragma once

/// Hands the host the ids, rewards and texts that it needs of the tables. Once they are loaded.
void SupplyHost();

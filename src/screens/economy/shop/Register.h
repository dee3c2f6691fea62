#pragma once

/// Names the shop and the class of its entries.
void RegisterShopWindow();

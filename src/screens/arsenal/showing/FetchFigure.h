#pragma once

#include "app/bundles/BundlesManager.h"

/// For windows that show dressed figures and a weapon: asks for the first of their bundles that is not here,
/// and answers how far it has come. Nothing once all are here.
std::optional<BundleDownloadState> FetchFigure(std::string_view weapon);

#pragma once

/// How much work the picture may be; also how strong a device or a part of it is.
enum class QualityLevelType : int { Low = 1, Medium = 2, High = 3 };

#pragma once

/// What happens to a buff. The numbers are those of the event.
enum class EBuffOperateType { INVALID, ADD, REMOVE, REFRESH, MAX };

return (use "Effect/buffs").asleep("asleep", 1)

return (use "Effect/buffs").asleep("asleep", 0.5)

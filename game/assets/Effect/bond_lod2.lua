return (use "Effect/buffs").bond("bond", 0.5)

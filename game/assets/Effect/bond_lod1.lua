return (use "Effect/buffs").bond("bond", 1)

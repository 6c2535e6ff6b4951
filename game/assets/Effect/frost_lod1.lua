return (use "Effect/buffs").frost("frost", 1)

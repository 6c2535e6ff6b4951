return (use "Effect/fair").plop("pinball_hit", 1, 0.6)

return (use "Effect/fair").snap("pinball_out", 1, 0.6)

return (use "Effect/fair").snap("pinball_out", 0.6)

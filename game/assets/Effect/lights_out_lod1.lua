return (use "Effect/skills").lights_out("lights_out", 1)

return (use "Effect/skills").honk("honk", 1)

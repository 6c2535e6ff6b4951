return (use "Effect/skills").arrow("arrow", 1)

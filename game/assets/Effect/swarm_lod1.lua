return (use "Effect/skills").swarm("swarm", 1)

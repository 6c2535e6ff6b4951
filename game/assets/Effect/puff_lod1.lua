return (use "Effect/fair").puff("puff", 1)

return (use "Effect/fair").confetti("confetti")

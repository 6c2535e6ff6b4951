return Material { shader = "Scene/Sky" }

-- What one walks on. While it rains, water stands there.
return Material { shader = "Scene/Lit", PUDDLES = 1 }

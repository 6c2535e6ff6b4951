-- The colours of the shapes, matt.
return Material { shader = "Scene/Lit" }

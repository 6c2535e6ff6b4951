-- What is not in focus is blurred.
return Material { shader = "Image/Focus" }

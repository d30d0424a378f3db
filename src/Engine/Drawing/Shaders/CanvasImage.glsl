// Shows such a picture.
#pragma include Default.glsl
#pragma shader Halvane/Canvas Image

// Draws canvas graphics into a picture that is still transparent.
#pragma include Default.glsl
#pragma shader Hidden/Halvane/Canvas Capture

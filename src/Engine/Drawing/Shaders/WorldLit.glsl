// The same surfaces in the light of their world. Where there is none they keep their colour.
#define LIT 1
#pragma property _AmbientLight 1 1 1 1
#pragma include World.glsl
#pragma shader Halvane/World Lit

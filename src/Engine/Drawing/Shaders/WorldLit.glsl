// There are no lights in this world: lit surfaces keep their colour.
#pragma include World.glsl
#pragma shader Halvane/World Lit
#pragma property _LightInfluence 1

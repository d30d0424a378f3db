// The same surfaces where they stand in the world and may lie behind something.
#pragma include Surface.glsl
#pragma shader Halvane/World
#pragma property _ZTestMode 4

// Leaves no trace: for graphics that are shown by a picture of them.
#pragma shader Hidden/Halvane/Canvas Suppressed
#pragma tag CanvasGroupAlpha Premultiplied

#pragma vertex
void main()
{
    gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
}

#pragma fragment
out vec4 result;

void main()
{
    result = vec4(0.0);
}

#pragma shader UI/Default
#pragma tag CanvasGroupAlpha Premultiplied
#pragma include CanvasVertex.glsl
#pragma property _MainTexture white

#pragma vertex
out vec2 v_uv;

void main()
{
    PlaceVertex();
    v_uv = uv0.xy;
}

#pragma fragment
uniform sampler2D _MainTexture;

in vec2 v_uv;

void main()
{
    Finish(texture(_MainTexture, v_uv) * vec4(v_color.rgb * v_color.a, v_color.a));
}

#pragma shader UI/Leaf
#pragma tag CanvasGroupAlpha Premultiplied
#pragma include CanvasVertex.glsl
#pragma property _MainTexture white

#pragma vertex
out vec4 v_uv;

void main()
{
    PlaceVertex();
    v_uv = uv0;
}

#pragma fragment
uniform sampler2D _MainTexture;

// Where in the picture; how much of it the back of the paper hides; and 1 for a shadow, which has no picture.
in vec4 v_uv;

void main()
{
    vec4 texel = texture(_MainTexture, v_uv.xy);
    texel.rgb = mix(texel.rgb, vec3(texel.a), v_uv.z);
    Finish(mix(texel, vec4(1.0), v_uv.w) * vec4(v_color.rgb * v_color.a, v_color.a));
}

#pragma shader UI/Reveal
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

// From 0, faded like an old print, to 1, the picture as it is.
uniform float _Power;

in vec2 v_uv;

void main()
{
    vec4 texel = texture(_MainTexture, v_uv);
    float light = dot(texel.rgb, vec3(0.299, 0.587, 0.114));
    vec3 faded = mix(texel.rgb, light * vec3(1.0, 0.95, 0.86), 0.4);
    Finish(vec4(mix(faded, texel.rgb, _Power), texel.a) * vec4(v_color.rgb * v_color.a, v_color.a));
}

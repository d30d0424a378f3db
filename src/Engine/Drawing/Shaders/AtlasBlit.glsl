// Copies texels of one layer and mip level unchanged.
#pragma shader HalvaneAtlasBlit
#pragma property _SrcBlend 1
#pragma property _DstBlend 0
#pragma include Draw.glsl

#pragma vertex
layout(location = 0) in vec3 position;
layout(location = 4) in vec4 uv0;

out vec2 v_uv;

void main()
{
    gl_Position = _ObjectToClip * vec4(position, 1.0);
    v_uv = uv0.xy;
}

#pragma fragment
uniform sampler2DArray _HvAtlasBlitSource;
uniform float _HvAtlasBlitSlice;
uniform float _HvAtlasBlitLod;

in vec2 v_uv;
out vec4 result;

void main()
{
    int lod = int(_HvAtlasBlitLod + 0.5);
    result = texelFetch(_HvAtlasBlitSource, ivec3(v_uv * vec2(textureSize(_HvAtlasBlitSource, lod).xy), _HvAtlasBlitSlice + 0.5), lod);
}

namespace Zarnock.Engine.Drawing;

/// <summary>Properties that the Engine itself sets or reads.</summary>
public static class ShaderIds
{
    public static readonly int MainTexture = Shader.Id("_MainTexture");
    public static readonly int Color = Shader.Id("_Color");

    /// <summary>Set for each draw: from the mesh's space to the world, and on to the target.</summary>
    public static readonly int ObjectToWorld = Shader.Id("_ObjectToWorld");
    public static readonly int ObjectToClip = Shader.Id("_ObjectToClip");
    /// <summary>The target's width, height, 1 + 1 / width and 1 + 1 / height.</summary>
    public static readonly int ScreenParams = Shader.Id("_ScreenParams");

    public static readonly int SrcBlend = Shader.Id("_SrcBlend");
    public static readonly int DstBlend = Shader.Id("_DstBlend");
    public static readonly int ColorMask = Shader.Id("_ColorMask");
    public static readonly int ZTestMode = Shader.Id("_ZTestMode");
    public static readonly int ZWrite = Shader.Id("_ZWrite");

    public static readonly int Stencil = Shader.Id("_Stencil");
    public static readonly int StencilComparison = Shader.Id("_StencilComp");
    public static readonly int StencilOperation = Shader.Id("_StencilOp");
    public static readonly int StencilReadMask = Shader.Id("_StencilReadMask");
    public static readonly int StencilWriteMask = Shader.Id("_StencilWriteMask");

    /// <summary>The clip rectangle's left, lower, right and upper edge, in the space of the canvas.</summary>
    public static readonly int ClipRect = Shader.Id("_ClipRect");
    public static readonly int ClipSoftnessX = Shader.Id("_UIMaskSoftnessX");
    public static readonly int ClipSoftnessY = Shader.Id("_UIMaskSoftnessY");
}

/*
 * Gathers what can be told of a face from its asset or its core without running the slot's
 * factory; only Runtime does that. Facts come from a runtime that exists already, or else from the
 * asset. A default value has no slot, which is what IsValid tests.
 */
namespace Halvane;

/// <summary>What is known of a face before it is loaded.</summary>
readonly struct FontFaceDescriptor
{
    public readonly FontRuntimeSlot? slot;
    public readonly FaceInfo faceInfo;
    public readonly HB.hb_ot_var_axis_info_t[]? variableAxes;
    public readonly float[]? defaultAxisValues;
    /// <summary>The axes are known, whether there are any or not.</summary>
    public readonly bool variableAxesKnown;
    public readonly bool isSystemFont;
    public readonly bool isColor;

    public FontFaceDescriptor(GlyphoraFont asset)
    {
        slot = asset.CaptureRuntimeSlot();
        var runtime = slot.ExistingRuntime;
        faceInfo = runtime?.FaceInfo ?? asset.FaceInfo;
        var isSystemAsset = asset is GlyphoraSystemFont;
        // A system font's axes stay unknown here, which differs from having none: IsKnownVariable
        // is false in both cases, so check variableAxesKnown before relying on it.
        if (!isSystemAsset) variableAxesKnown = asset.TryCaptureVariableAxisMetadata(out variableAxes, out defaultAxisValues);
        isSystemFont = isSystemAsset || runtime is { isSystemFont: true };
        isColor = asset is GlyphoraColorFont || runtime is { IsColor: true };
    }

    public FontFaceDescriptor(GlyphoraFont.Core? core)
    {
        // A null core still gets a slot, so the descriptor is valid, with identity 0 and no
        // runtime.
        slot = new FontRuntimeSlot(core);
        faceInfo = core?.FaceInfo ?? default;
        isSystemFont = core is { isSystemFont: true };
        isColor = core is { IsColor: true };
    }

    public bool IsValid => slot is not null;
    public long Identity => slot?.identity ?? 0;
    /// <summary>Loads the face.</summary>
    public GlyphoraFont.Core? Runtime => slot?.Runtime;
    public GlyphoraFont.Core? ExistingRuntime => slot?.ExistingRuntime;
    public bool IsMaterialized => slot is { IsMaterialized: true };
    public bool IsKnownVariable => variableAxesKnown && variableAxes is { Length: > 0 };
}

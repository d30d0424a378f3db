/*
 * Looks up a family name in the text's font provider and writes the font id over the range, where
 * the pipeline reads it when choosing faces.
 */
using Zarnock.Engine;

namespace Halvane;

/// <summary>Sets text in another family of its font stack.</summary>
[GenerateParameters]
public partial class FontModifier : FaceChoiceModifier<int>
{
    [StateProperty(nameof(MarkTextDirty)), Parameter, Essential] string? familyName = "";

    protected override string AttributeKey => AttributeKeys.Font;

    protected override void OnApply(in RangeApplyContext context)
    {
        // An empty name, or a text without fonts, leaves the range as it was.
        if (Param.FamilyName.Resolve(this, context) is not { Length: > 0 } name || Owner!.FontProvider is not { } fonts) return;
        // An id of 0 counts as not found and is logged.
        if (fonts.TryGetFontIdByFamilyName(name) is not 0 and var id) attribute!.FillRange(context.Segment.Range, id);
        else Log.Warning($"[FontModifier] Family \"{name}\" not found in FontStack. Check FontFamily.name entries on {Owner.Name}.");
    }
}

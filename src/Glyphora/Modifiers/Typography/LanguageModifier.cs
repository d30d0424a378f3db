using Zarnock.Engine;

namespace Halvane;

/// <summary>Says which language text is in, by a BCP 47 tag. Fonts are chosen and glyphs shaped for it.</summary>
[GenerateParameters]
public partial class LanguageModifier : FaceChoiceModifier<byte>
{
    [StateProperty(nameof(MarkTextDirty)), Parameter, Essential] string? language = "en";

    protected override string AttributeKey => AttributeKeys.Language;

    protected override void OnApply(in RangeApplyContext context)
    {
        var tag = Param.Language.Resolve(this, context);
        if (string.IsNullOrWhiteSpace(tag)) return;
        if (LanguageRegistry.Register(tag) is not LanguageRegistry.Unset and var index) attribute!.FillRange(context.Segment.Range, index);
        else if (!LanguageRegistry.IsWellFormed(tag))
            Log.Warning($"[LanguageModifier] \"{tag}\" is not a well-formed BCP 47 language tag; the range keeps the text's language.");
    }
}

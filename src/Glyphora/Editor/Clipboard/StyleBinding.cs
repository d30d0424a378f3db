namespace Halvane;

/// <summary>A modifier that markup of a text can apply.</summary>
/// <param name="Modifier">One that has no parts.</param>
/// <param name="AppliedModifier">The style's own: that one, or one that consists of several.</param>
/// <param name="Rule">The markup.</param>
/// <param name="ChildIndex">Which group of the style's parameters it gets.</param>
public readonly record struct StyleBinding(BaseModifier Modifier, BaseModifier AppliedModifier, ParseRule Rule, int ChildIndex)
{
    public string? SourceToken => Rule.SourceToken;

    /// <summary>The style's parameter for a value from outside.</summary>
    internal string? ParameterFor(string? value) => SourceMarkup.SanitizeParameter(Written(value));

    /// <summary>The style's parameter for a value from a caller, who may use all characters.</summary>
    internal string? Written(string? value)
    {
        var isDivided = !Rule.Recall(value).Parameters.HasOpaquePrimary;
        return SourceMarkup.SlotParameter(ChildIndex, Modifier is LinkModifier && isDivided ? LinkModifier.Escape(value) : value);
    }

    internal ClipboardSpan CreateSpan(int start, int end, string? value) => new(start, end - start, AppliedModifier, Rule, ParameterFor(value));
}

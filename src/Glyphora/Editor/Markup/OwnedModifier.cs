namespace Halvane;

/// <summary>For those who hold a modifier as a setting, and want to hear of its changes only while somebody hears of theirs.</summary>
static class OwnedModifier
{
    public static void Validate(BaseModifier? candidate) => ModifierGraphValidator.ThrowIfInvalidTopology(candidate);

    public static void Listen(this IModifierChangeSink holder, BaseModifier? modifier, bool listens)
    {
        if (listens) modifier?.SetChangeSink(holder);
        else if (modifier?.ChangeSink == holder) modifier.SetChangeSink(null);
    }

    /// <summary>Whether a modifier in a text is the style that an exemplar stands for, or has it among its parts.</summary>
    public static bool MatchesStyle(this BaseModifier? stored, BaseModifier? exemplar) =>
        stored is not null && exemplar is not null
        && (exemplar.SignatureMatches(stored) || exemplar is not CompositeModifier && CompositeModifier.FindLeaf(stored, exemplar.GetType()) is not null);

    /// <summary>As <see cref="MatchesStyle"/>, but a link that is underlined is no underline.</summary>
    public static bool IsMeantBy(this BaseModifier? stored, BaseModifier? exemplar) => stored.MatchesStyle(exemplar)
        && (exemplar is InteractiveModifierBase || exemplar!.SignatureMatches(stored) || CompositeModifier.FindLeaf(stored, typeof(InteractiveModifierBase)) is null);

    /// <summary>A style that large or small letters belong to, and that is no link.</summary>
    public static bool IsHeading(this BaseModifier? style) =>
        CompositeModifier.FindLeaf(style, typeof(SizeModifier)) is not null && CompositeModifier.FindLeaf(style, typeof(InteractiveModifierBase)) is null;
}

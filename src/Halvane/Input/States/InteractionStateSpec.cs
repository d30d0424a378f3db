using System.Numerics;

namespace Halvane;

/// <summary>States that must all be held, and states that none may be, by their names. A name that is new is registered when it is first tested.</summary>
public readonly struct InteractionStateSpec(string[]? required, string[]? forbidden)
{
    /// <summary>A spec with its names looked up, for those who test often.</summary>
    public readonly record struct Matcher(ulong Required, ulong Forbidden)
    {
        /// <summary>How many states it asks about.</summary>
        public int Specificity => BitOperations.PopCount(Required | Forbidden);

        public bool Matches(in InteractionStateSet set) => (Required & ~set.Bits) == 0 && (Forbidden & set.Bits) == 0;
    }

    readonly string[]? required = [.. required ?? []], forbidden = [.. forbidden ?? []];

    public static InteractionStateSpec Always => default;

    public ReadOnlyArray<string> Required => new(required);
    public ReadOnlyArray<string> Forbidden => new(forbidden);
    public bool IsAlways => Required.Length + Forbidden.Length == 0;
    public int Specificity => Compile().Specificity;

    public static ulong MaskOf(ReadOnlySpan<string> names)
    {
        var mask = 0UL;
        foreach (var name in names) mask |= InteractionStateSet.Mask(InteractionStates.Register(name).Id);
        return mask;
    }

    public Matcher Compile() => new(MaskOf(required), MaskOf(forbidden));

    public bool Matches(in InteractionStateSet set) => Compile().Matches(in set);

    public override string ToString() => IsAlways ? "always" : (string.Join(" + ", Required) + string.Concat(Forbidden.Select(name => $" -{name}"))).TrimStart();
}

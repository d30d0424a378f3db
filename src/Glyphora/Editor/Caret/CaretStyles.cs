namespace Halvane;

/// <summary>The styles at the caret, or on all that is selected, and which of them weren't there before.</summary>
sealed class CaretStyles
{
    readonly List<BaseModifier> entered = [], exited = [];
    List<BaseModifier> active = [], previous = [];
    List<(string? Parameter, bool IsUniform)> parameters = [], previousParameters = [];

    public IReadOnlyList<BaseModifier> Active => active;
    public IReadOnlyList<BaseModifier> Entered => entered;
    public IReadOnlyList<BaseModifier> Exited => exited;

    /// <summary>Looks anew.</summary>
    /// <param name="parser">Knows the styles of the text.</param>
    /// <param name="probe">The drawn code points that a style has to cover; null for a place that has none.</param>
    /// <returns>Whether anything has changed.</returns>
    public bool Update(AttributeParser? parser, (int Start, int End)? probe)
    {
        (active, previous) = (previous, active);
        (parameters, previousParameters) = (previousParameters, parameters);
        active.Clear();
        parameters.Clear();
        if (probe is var (start, end)) parser?.CollectModifiersCovering(start, end, active, parameters);
        CollectMissing(active, previous, entered);
        CollectMissing(previous, active, exited);
        return entered.Count + exited.Count > 0 || !parameters.SequenceEqual(previousParameters);
    }

    /// <param name="exemplar">Any modifier of the style's type.</param>
    public bool Has(BaseModifier? exemplar) => IndexOf(exemplar) >= 0;

    /// <summary>The parameter of a style, and whether it is the same everywhere.</summary>
    public (string? Parameter, bool IsUniform) ParameterOf(BaseModifier? exemplar) =>
        IndexOf(exemplar) is >= 0 and var index ? parameters[index] : (null, false);

    int IndexOf(BaseModifier? exemplar) => active.FindIndex(modifier => modifier.MatchesStyle(exemplar));

    static void CollectMissing(List<BaseModifier> these, List<BaseModifier> others, List<BaseModifier> missing)
    {
        missing.Clear();
        foreach (var modifier in these)
            if (!others.Exists(modifier.SignatureMatches)) missing.Add(modifier);
    }
}

namespace Halvane;

/// <summary>Picks markup by its rule or by what it does.</summary>
public interface IMarkupSelector
{
    /// <summary>Of several that match, the most specific wins.</summary>
    int Specificity { get; }

    bool Matches(ParseRule rule, BaseModifier? modifier);
}

namespace Halvane;

/// <summary>Picks markup by its rule or by what it does.</summary>
[StateHierarchy]
public interface IMarkupSelector
{
    /// <summary>It picks other markup now.</summary>
    event Action? Changed;

    /// <summary>Of several that match, the most specific wins.</summary>
    int Specificity { get; }

    bool Matches(ParseRule rule, BaseModifier? modifier);
}

public sealed class AnyMarkup : IMarkupSelector
{
    public event Action? Changed { add { } remove { } }

    public int Specificity => 0;

    public bool Matches(ParseRule rule, BaseModifier? modifier) => true;
}

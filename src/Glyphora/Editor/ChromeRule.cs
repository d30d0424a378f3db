namespace Halvane;

/// <summary>A style for the markup that an editor shows.</summary>
public sealed class ChromeRule
{
    public IMarkupSelector? Selector { get; init; }
    public BaseModifier? Style { get; init; }
    public string? Parameter { get; init; }
}

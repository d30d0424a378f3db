namespace Halvane;

/// <summary>A tag that always puts a single thing into the text.</summary>
public sealed partial class InlineTagRule : TagRule
{
    public InlineTagRule() { }
    public InlineTagRule(string? tag) : base(tag) { }

    public override bool IsVoid => true;
}

namespace Halvane;

/// <summary>Endings that the names of all derived types share and a list of them can leave out, the longest first.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Interface)]
public sealed class TypeMenuSuffixAttribute(params string[] suffixes) : Attribute
{
    public string[] Suffixes { get; } = [.. suffixes.OrderByDescending(suffix => suffix.Length)];
}

namespace Halvane;

/// <summary>Names a <see cref="PointerRoutingProfile"/>, or none.</summary>
public readonly record struct PointerRoutingProfileRef(string? Id)
{
    /// <summary>Sees everything and keeps nothing from others.</summary>
    public static readonly PointerRoutingProfileRef Observe = new("observe");

    public bool IsAssigned => !string.IsNullOrEmpty(Id);
}

namespace Halvane;

/// <summary>Names a <see cref="PointerRoutingProfile"/>. One that names none stands for the default profile.</summary>
public readonly struct PointerRoutingProfileRef(string? id) : IEquatable<PointerRoutingProfileRef>
{
    public const string DefaultId = "default", ObserveId = "observe", InteractiveId = "interactive";

    /// <summary>Sees everything and keeps nothing from others.</summary>
    public static readonly PointerRoutingProfileRef Observe = new(ObserveId);

    public bool IsAssigned => !string.IsNullOrEmpty(id);
    public string Id => IsAssigned ? id! : DefaultId;

    public static bool operator ==(PointerRoutingProfileRef left, PointerRoutingProfileRef right) => left.Equals(right);
    public static bool operator !=(PointerRoutingProfileRef left, PointerRoutingProfileRef right) => !left.Equals(right);

    /// <summary>Throws when the settings have no such profile.</summary>
    public PointerRoutingProfile Resolve() => HalvaneSettings.ResolvePointerProfile(Id);

    public bool Equals(PointerRoutingProfileRef other) => Id == other.Id;
    public override bool Equals(object? other) => other is PointerRoutingProfileRef reference && Equals(reference);
    public override int GetHashCode() => Id.GetHashCode();
    public override string ToString() => Id;
}

namespace Zarnock.Engine;

/// <summary>Marks a type or member that answers honestly but does not do all of its work yet.</summary>
[AttributeUsage(AttributeTargets.All, Inherited = false)]
public sealed class UnfinishedAttribute(string missing) : Attribute
{
    public string Missing { get; } = missing;
}

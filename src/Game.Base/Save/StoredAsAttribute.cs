namespace Zarnock.Game.Save;

/// <summary>
/// The name under which saves know a class: a data model, its record, or what lists of a record hold. It must never change, whatever
/// becomes of the class.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class StoredAsAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

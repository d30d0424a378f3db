/*
 * Reads one property through a getter and offers no way to write. A path may lead through it to
 * another object, but PropertyPath.Resolve gives null when it comes last.
 */
namespace Halvane;

public sealed class PropertyReader<TOwner, TValue> : IPropertyReader<TOwner, TValue>
{
    readonly Func<TOwner, TValue> getter;

    public PropertyReader(string name, Func<TOwner, TValue> getter)
    {
        ArgumentNullException.ThrowIfNull(name);
        ArgumentNullException.ThrowIfNull(getter);
        Name = name;
        this.getter = getter;
    }

    public string Name { get; }
    public string PropertyName => Name;
    public Type OwnerType => typeof(TOwner);
    public Type ValueType => typeof(TValue);

    public TValue Get(TOwner owner) => getter(owner);
    public object? ReadObject(object? owner) => getter((TOwner)owner!);
}

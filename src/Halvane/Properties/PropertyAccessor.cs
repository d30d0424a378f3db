/*
 * Reads and writes one property through two delegates, typed by Get and Set or untyped by
 * ReadObject. Visit hands both out with their types, and from these PropertyPath.Bind makes a
 * binding that needs no casts per access.
 */
namespace Halvane;

public sealed class PropertyAccessor<TOwner, TValue> : IPropertyAccessor, IPropertyReader<TOwner, TValue>
{
    readonly Func<TOwner, TValue> get;
    readonly Action<TOwner, TValue> set;

    public PropertyAccessor(string name, Func<TOwner, TValue> get, Action<TOwner, TValue> set, PropertyValueAdapter<TValue> values)
    {
        ArgumentNullException.ThrowIfNull(name);
        ArgumentNullException.ThrowIfNull(get);
        ArgumentNullException.ThrowIfNull(set);
        ArgumentNullException.ThrowIfNull(values);
        Name = name;
        this.get = get;
        this.set = set;
        Values = values;
    }

    public string Name { get; }
    /// <summary>
    /// With one name for both, the second search in PropertyAccessors.Find matches nothing new
    /// here.
    /// </summary>
    public string PropertyName => Name;
    public Type OwnerType => typeof(TOwner);
    public Type ValueType => typeof(TValue);
    public PropertyValueAdapter<TValue> Values { get; }
    IPropertyValueAdapter IPropertyAccessor.Values => Values;

    public TValue Get(TOwner owner) => get(owner);
    public void Set(TOwner owner, TValue value) => set(owner, value);
    /// <summary>
    /// An owner of another type fails at the cast; a null passes it when TOwner is a class and
    /// reaches the getter.
    /// </summary>
    public object? ReadObject(object? owner) => get((TOwner)owner!);
    public void Visit(IPropertyAccessorVisitor visitor) => visitor.Visit(this, get, set, Values);
}

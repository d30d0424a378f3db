/*
 * Receives a property's delegates with their static types, which an IPropertyAccessor alone
 * doesn't show.
 */
namespace Halvane;

public interface IPropertyAccessorVisitor
{
    void Visit<TOwner, TValue>(
        IPropertyAccessor property, Func<TOwner, TValue> get, Action<TOwner, TValue> set, PropertyValueAdapter<TValue> values);
}

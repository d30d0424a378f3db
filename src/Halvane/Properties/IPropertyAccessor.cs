namespace Halvane;

/// <summary>A property that can be written too.</summary>
public interface IPropertyAccessor : IPropertyReader
{
    IPropertyValueAdapter Values { get; }

    /// <summary>Hands everything with its types to the visitor.</summary>
    void Visit(IPropertyAccessorVisitor visitor);
}

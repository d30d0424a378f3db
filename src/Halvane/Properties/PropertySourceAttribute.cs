/*
 * Marks a class or struct; derived classes don't inherit the mark.
 */
namespace Halvane;

[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct, Inherited = false)]
public sealed class PropertySourceAttribute : Attribute;

/*
 * A bare mark on a class, which derived classes don't inherit.
 */
namespace Halvane;

[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class StateRuntimeDeserializationAttribute : Attribute;

namespace Halvane;

/// <summary>The class publishes its changes: it gets a <c>Changed</c> event and <c>PublishStateChange</c>.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class StateSourceAttribute : Attribute;

/*
 * Carries no data: the mark on a method is its whole message.
 */
namespace Halvane;

[AttributeUsage(AttributeTargets.Method)]
sealed class StateInitializationAttribute : Attribute;

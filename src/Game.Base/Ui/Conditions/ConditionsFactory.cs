using Zarnock.Engine.Composition;

namespace Zarnock.Game.Ui.Conditions;

/// <summary>Makes conditions that need services, and values of the caller.</summary>
public sealed class ConditionsFactory(Container container)
{
    public T CreateCondition<T>(params object?[] arguments) where T : BaseCondition => container.Create<T>(arguments);
}

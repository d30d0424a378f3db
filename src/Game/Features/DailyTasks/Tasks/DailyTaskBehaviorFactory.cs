using Zarnock.Engine.Composition;

namespace Zarnock.Game.Features.DailyTasks;

public sealed class DailyTaskBehaviorFactory(Container container)
{
    /// <summary>Null for a type that this version doesn't know.</summary>
    /// <exception cref="JsonException">The item's text is no task.</exception>
    public BaseDailyTaskBehavior? CreateBehaviour(DailyTaskItemData data)
    {
        var behaviour = container.TryResolve<BaseDailyTaskBehavior>(data.DailyTaskType);
        behaviour?.SetData(data);
        return behaviour;
    }
}

public static class DailyTaskBindings
{
    /// <summary>Lets the game give tasks of this type.</summary>
    public static void BindTask<T>(this Container container, EDailyTaskType type) where T : BaseDailyTaskBehavior =>
        container.Bind<BaseDailyTaskBehavior, T>(type).PerRequest();
}

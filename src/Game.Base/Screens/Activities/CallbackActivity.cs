namespace Zarnock.Game.Screens.Activities;

/// <summary>Whatever the two looks are, as the template tells them: <c>new CallbackActivity(isActive => label.Color = isActive ? Kit.Ink : Kit.SoftInk)</c>.</summary>
public sealed class CallbackActivity(Action<bool> apply) : BaseActivitySource
{
    public override void Activate() => apply(true);

    public override void Deactivate() => apply(false);
}

/// <summary>Several parts that change together, in their order.</summary>
public sealed class RootActivity(params ActivitySource[] activitySources) : BaseActivitySource
{
    public override void Activate() => Array.ForEach(activitySources, source => source.Activate());

    public override void Deactivate() => Array.ForEach(activitySources, source => source.Deactivate());
}

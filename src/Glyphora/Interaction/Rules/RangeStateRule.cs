namespace Halvane;

/// <summary>Drives parameters of modifiers while the state of a range asks for it, or for a moment when something happens to it.</summary>
public sealed partial class RangeStateRule : RangeConfigurationObject
{
    /// <summary>Without one, only the trigger sets the rule off.</summary>
    [StateProperty(nameof(ApplyConfigurationChildChange))]
    RangeStateSelector? selector = new InteractionRangeStateSelector { Required = InteractionSignalMask.Hovered };
    [StateProperty(nameof(ApplyConfigurationChildChange))] RangeStatePlayback? playback = new InstantPlayback();
    [StateProperty(nameof(NotifyConfigurationChanged))] RangeRuleScope scope = RangeRuleScope.Entity;
    [StateProperty(nameof(NotifyConfigurationChanged))] RangeRuleEvent trigger;

    /// <summary>Of the rules that replace one parameter the highest wins, and then the last.</summary>
    [StateProperty(nameof(NotifyConfigurationChanged))] int priority;
    [StateList(nameof(ApplyBoundChildrenChange))] List<ParameterChange?>? changes;

    private protected override IReadOnlyList<RangeConfigurationObject?>? ListedChildren => changes;

    protected override void OnConfigurationBound()
    {
        BindConfigurationChild(selector);
        BindConfigurationChild(playback);
        base.OnConfigurationBound();
    }

    protected override void OnConfigurationUnbound()
    {
        UnbindConfigurationChild(selector);
        UnbindConfigurationChild(playback);
        base.OnConfigurationUnbound();
    }
}

namespace Halvane;

/// <summary>Decides how a rule comes into effect and out of it. One serves all ranges of its rule, and keeps nothing of them.</summary>
public abstract partial class RangeStatePlayback : RangeConfigurationObject
{
    public abstract void Enter(RangeRuleInstance instance, in RangeRuleContext context);
    public abstract void Exit(RangeRuleInstance instance, in RangeRuleContext context);
    public virtual void Trigger(RangeRuleInstance instance, in RangeRuleContext context) => Enter(instance, context);

    /// <summary>The signals have changed, and the rule stays in effect.</summary>
    public virtual void Update(RangeRuleInstance instance, in RangeRuleContext context) { }

    /// <summary>The range or the rule is gone.</summary>
    public virtual void Cancel(RangeRuleInstance instance) => instance.Release();
}

namespace Zarnock.Game.Ui.Conditions;

/// <summary>Answers whether something can be had now. It is asked anew each time.</summary>
public abstract class BaseCondition
{
    public static BaseCondition FalseCondition { get; } = new Fixed(false);
    public static BaseCondition TrueCondition { get; } = new Fixed(true);

    public abstract bool IsAvailable { get; }

    sealed class Fixed(bool isAvailable) : BaseCondition
    {
        public override bool IsAvailable => isAvailable;
    }
}

public static class ConditionsExtensions
{
    /// <summary>Adds the condition and returns what it was added to, for the next one.</summary>
    public static CompositeCondition AddTo(this BaseCondition condition, CompositeCondition composite)
    {
        composite.AddCondition(condition);
        return composite;
    }
}

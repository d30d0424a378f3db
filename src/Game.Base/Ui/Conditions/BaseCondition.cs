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

/// <summary>All of several; without any it holds.</summary>
public sealed class CompositeCondition : BaseCondition, IDisposable
{
    readonly List<BaseCondition> m_conditions = [];

    public override bool IsAvailable => m_conditions.TrueForAll(condition => condition.IsAvailable);

    public void AddCondition(BaseCondition condition)
    {
        if (!m_conditions.Contains(condition)) m_conditions.Add(condition);
    }

    public void Dispose() => m_conditions.Clear();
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

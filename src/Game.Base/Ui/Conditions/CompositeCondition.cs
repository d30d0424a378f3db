/*
 * Joins conditions with "and", asking them in the order they were added and stopping at the first
 * that fails.
 */
namespace Zarnock.Game.Ui.Conditions;

/// <summary>All of several; without any it holds.</summary>
public sealed class CompositeCondition : BaseCondition, IDisposable
{
    readonly List<BaseCondition> m_conditions = [];

    public override bool IsAvailable => m_conditions.TrueForAll(condition => condition.IsAvailable);

    public void AddCondition(BaseCondition condition)
    {
        if (!m_conditions.Contains(condition)) m_conditions.Add(condition);
    }

    /// <summary>
    /// From here on IsAvailable is true, as nothing is left to fail.
    /// </summary>
    public void Dispose() => m_conditions.Clear();
}

/*
 * Names a parameter by the node of its modifier and its own id, and holds the value to go to.
 * SetTarget writes all three as one change, and RemapTargetNode renews the node alone. While
 * somebody listens, the value's state links are kept, so a change inside the value is announced
 * like a new value.
 */
namespace Halvane;

/// <summary>What a rule does to one parameter of a modifier in the same graph.</summary>
public sealed partial class ParameterChange : RangeConfigurationObject
{
    [StateField(nameof(NotifyConfigurationChanged))] StateNodeId targetNode;
    [StateField(nameof(NotifyConfigurationChanged))] string? parameterId;
    [StateProperty(nameof(NotifyConfigurationChanged)), StateLink(nameof(OnTargetValueChanged))] PropertyValue? targetValue;
    [StateProperty(nameof(NotifyConfigurationChanged))] ParameterComposition composition;

    public StateNodeId TargetNode => targetNode;
    public string? ParameterId => parameterId;

    /// <summary>Points the change at a parameter, with the value that it goes to.</summary>
    public void SetTarget<TModifier, TValue>(TModifier modifier, ParameterDescriptor<TModifier, TValue> parameter, TValue value)
        where TModifier : BaseModifier
    {
        ArgumentNullException.ThrowIfNull(modifier);
        ArgumentNullException.ThrowIfNull(parameter);
        // Compares the descriptor itself, so a different descriptor with the same id is refused
        // too.
        if (ParameterDescriptor.Find(modifier, parameter.Id) != parameter)
            throw new InvalidOperationException($"{modifier.GetType().Name} does not declare parameter '{parameter.Id}'.");
        // Converted before anything is stored: if this throws, the old target stays whole.
        var written = parameter.Values.Write(value);
        // The three writes below are announced once, so no listener meets the new node with the
        // old parameter.
        BeginConfigurationUpdate();
        try
        {
            SetTargetNodeState(modifier.NodeId);
            SetParameterIdState(parameter.Id);
            TargetValue = written;
        }
        finally
        {
            // Must run after a failure too, or the depth stays above zero and later changes are
            // never announced.
            EndConfigurationUpdate();
        }
    }

    /// <summary>Follows its target into a graph whose nodes got new identities.</summary>
    public void RemapTargetNode(IReadOnlyDictionary<StateNodeId, StateNodeId> identities)
    {
        // A node missing from the map keeps its identity.
        if (identities.TryGetValue(targetNode, out var renewed)) SetTargetNodeState(renewed);
    }

    protected override void OnConfigurationBound() => ((IStateLinkGraph)this).RetainStateLinks();
    protected override void OnConfigurationUnbound() => ((IStateLinkGraph)this).ReleaseStateLinks();

    void OnTargetValueChanged(IStateChangeSource source, in StateChange change) => NotifyConfigurationChanged();
}

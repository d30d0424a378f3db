namespace Halvane.Tests.Modifiers;

/// <summary>Writes down what modifiers tell of.</summary>
sealed class ChangeLog : IModifierChangeSink
{
    readonly List<string> changes = [];

    public void MarkModifierChanged(BaseModifier modifier, GlyphoraDirty flags, IStateMemberReplay? source, StateMember member, bool structural) =>
        changes.Add($"{modifier.GetType().Name} {flags}{(structural ? " structure" : "")}");

    /// <summary>What was told since the last time.</summary>
    public string[] Take()
    {
        string[] taken = [.. changes];
        changes.Clear();
        return taken;
    }
}

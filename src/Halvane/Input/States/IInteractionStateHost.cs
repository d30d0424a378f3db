using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>A surface that gets its states by running a list of <see cref="InteractionStateSource"/> over an empty set. The later source wins.</summary>
public interface IInteractionStateHost
{
    Node? HostObject { get; }
    InteractionStateSet States { get; }

    /// <summary>The sources must be run again.</summary>
    void InvalidateStates();
}

using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.Flow;

/// <summary>Tells lessons that a level of any mode begins.</summary>
public sealed class CustomLevelStartEventTracker : GameStateEnterEventTracker<CustomLevelStartState>;

using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui;

/// <summary>What stands on its node and below may lie on words, for a reason: the tests read every screen, and would speak of it.</summary>
sealed class MayCover(string reason) : Component
{
    public string Reason { get; } = reason;
}

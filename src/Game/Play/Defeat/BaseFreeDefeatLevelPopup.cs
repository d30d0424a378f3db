using Zarnock.Engine.UI;

namespace Zarnock.Game.Play.Defeat;

/// <summary>A popup about a lost level that asks nothing of the player for going on.</summary>
public abstract class BaseFreeDefeatLevelPopup : UiComponent;

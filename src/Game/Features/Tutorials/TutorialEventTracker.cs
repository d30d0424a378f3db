/*
 * Turns happenings in the game into EventTutorialTracked. Initialize starts the watching and
 * DeInitialize ends it; in between, a tracker calls OnTutorialTracked whenever its moment comes.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Notices something that a lesson may follow.</summary>
public abstract class TutorialEventTracker
{
    public event Action? EventTutorialTracked;

    public abstract void Initialize();
    public abstract void DeInitialize();

    /// <summary>
    /// Subclasses cannot raise an event of their base class directly, so they go through here.
    /// </summary>
    protected void OnTutorialTracked() => EventTutorialTracked?.Invoke();
}

/// <summary>The game has come to a state.</summary>
public class GameStateEnterEventTracker<T> : TutorialEventTracker where T : BaseGameState
{
    [Inject] readonly StateManagerProxy m_stateManagerProxy = null!;

    /// <summary>
    /// Needs the injected proxy, and pairs with DeInitialize, which names the same handler to be
    /// rid of it.
    /// </summary>
    public override void Initialize() => m_stateManagerProxy.StateEnterSubscribers.Subscribe<T>(OnStateEnter);
    public override void DeInitialize() => m_stateManagerProxy.StateEnterSubscribers.Unsubscribe<T>(OnStateEnter);

    void OnStateEnter(BaseGameState state) => OnTutorialTracked();
}

public sealed class LevelStartEventTracker : GameStateEnterEventTracker<LevelStartState>;

/// <summary>
/// The panel's type is turned into its GUID once, on construction.
/// </summary>
public sealed class PanelShownEventTracker<T>() : CustomPanelShownEventTracker(UIPanelsGuidUtils.GetGuidByPanelType<T>()) where T : AbstractUiPanel;

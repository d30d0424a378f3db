using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

/// <summary>
/// Something that the game is at: its menu, a level, the end of one. While the game is in a state, what is told to
/// <see cref="StateManagerProxy"/> reaches it; and it moves the game on by triggers, which take effect in the next update.
/// </summary>
public abstract class BaseGameState : StateBehaviour
{
    public const string OnNext = "OnNext", OnMenu = "OnMenu", LevelComplete = "OnLevelComplete", LevelFail = "OnLevelFail", LevelRestart = "OnLevelRestart";

    /// <summary>How many parts of the level are left, and how many free restarts.</summary>
    public const string SubLevels = "sublevels", Restarts = "restarts";

    readonly CompositeDisposable m_subscriptions = [];

    [Inject] readonly ILevelExit m_levelExit = null!;
    [Inject] readonly IStateComplete m_stateComplete = null!;
    [Inject] readonly UIManager m_uiManager = null!;
    [Inject] readonly SignalBus m_signalBus = null!;

    Action? m_whenCovered;

    public bool IsOnState { get; private set; }

    [Inject] protected ILevelResult LevelResult { get; private set; } = null!;
    [Inject] protected IGameState GameState { get; private set; } = null!;
    [Inject] protected IGameStateListener GameStateListener { get; private set; } = null!;
    [Inject] protected GameCoreConfig GameConfig { get; private set; } = null!;
    [Inject] protected GameCoreDataModel GameCoreDataModel { get; private set; } = null!;
    [Inject] protected ILevelLoader LevelLoader { get; private set; } = null!;
    [Inject] protected User User { get; private set; } = null!;

    /// <summary>Null until the state was first entered.</summary>
    protected Animator Machine { get; private set; } = null!;

    public sealed override void OnStateEnter(Animator machine)
    {
        if (Machine is null)
        {
            Machine = machine;
            OnInit();
        }
        m_stateComplete.OnStateCompleteEvent += OnStateComplete;
        LevelResult.OnLevelCompleteEvent += OnLevelComplete;
        LevelResult.OnLevelRestartEvent += OnLevelRestart;
        m_levelExit.OnReturnToMenuEvent += OnReturnToMenu;
        IsOnState = true;
        OnEnter();
        GameStateListener.OnStateEnter(this);
    }

    public sealed override void OnStateUpdate(Animator machine) => OnUpdate();

    public sealed override void OnStateExit(Animator machine)
    {
        GameStateListener.OnStateExit(this);
        OnExit();
        IsOnState = false;
        m_levelExit.OnReturnToMenuEvent -= OnReturnToMenu;
        LevelResult.OnLevelRestartEvent -= OnLevelRestart;
        LevelResult.OnLevelCompleteEvent -= OnLevelComplete;
        m_stateComplete.OnStateCompleteEvent -= OnStateComplete;
    }

    /// <summary>Before the state is first entered.</summary>
    protected virtual void OnInit() { }
    protected virtual void OnEnter() { }
    protected virtual void OnExit() { }
    protected virtual void OnUpdate() { }

    // What is told while the game is in this state.
    protected virtual void OnStateComplete() { }
    protected virtual void OnLevelRestart() { }
    protected virtual void OnLevelComplete() { }
    protected virtual void OnReturnToMenu() { }

    protected void CompleteState() => m_stateComplete.OnStateComplete();
    protected void ReturnToMenu() => m_levelExit.OnReturnToMenu();

    /// <summary>Covers the screen, then does something. Asked again before that, it does only the later.</summary>
    protected void Cover(Action whenCovered)
    {
        ForgetCover();
        m_whenCovered = whenCovered;
        m_signalBus.Listen<TransactPanelAnimCompeted>(m_subscriptions, OnCovered);
        m_uiManager.SetTransactPanelOpen(isHideShadow: false);
    }

    protected void ForgetCover()
    {
        if (m_whenCovered is null) return;
        m_whenCovered = null;
        m_subscriptions.Clear();
    }

    protected bool IsCovered => m_uiManager.IsShow<TransactPanel>();

    protected void Uncover() => m_uiManager.TryGetPanel<TransactPanel>()?.PlayOpenAnimAndHide();

    void OnCovered()
    {
        var action = m_whenCovered;
        ForgetCover();
        action?.Invoke();
    }
}

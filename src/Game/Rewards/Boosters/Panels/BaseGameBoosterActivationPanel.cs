using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Rewards;

public sealed class GameBoosterActivationPanelData(BaseGameBoosterConfig boosterConfig, Action? onActivateCallback, Action? onUsedCallback) : UIPanelData
{
    public BaseGameBoosterConfig BoosterConfig => boosterConfig;
    public Action? OnActivateCallback => onActivateCallback;
    public Action? OnUsedCallback => onUsedCallback;
}

/// <summary>
/// A booster arrives over the level: it shows its name, reaches for what it changes, and goes. The panel stays until the change is made, which
/// is at once for who types or clicks.
/// </summary>
public abstract class BaseGameBoosterActivationPanel : UiPanelAnimated<GameBoosterActivationPanelData>, IFlourish, IPointerDownHandler
{
    const float LookTime = 0.55f, FlyTime = 0.4f, LeaveTime = 0.2f;

    [Wired] internal Node m_card = null!;
    [Wired] internal GameBoosterItemWidget m_item = null!;
    [Wired] internal Glyphora m_titleText = null!;
    [Wired] internal CanvasGroup m_titleGroup = null!;
    /// <summary>For lines and sparks.</summary>
    [Wired] internal Node m_linesContainer = null!;

    readonly Flourish m_flourish = new();
    bool m_isActivated;

    protected BaseGameBoosterConfig Config => m_item.BoosterConfig!;
    /// <summary>Where the booster stands, in the world.</summary>
    protected Vector3 Origin => m_item.Node.Position;

    [Inject(Optional = true)] IAudioManager? AudioManager { get; set; }

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_card.LocalScale = Vector3.Zero;
        if (Data is null) return;
        m_item.Initialize(Data.BoosterConfig);
        m_titleText.SetText(Config.GetTitle());
        Play().Forget();
    }

    public void Finish() => m_flourish.Finish();

    public void OnPointerDown(PointerEventData data) => Finish();

    /// <summary>Ends when the level is as the booster makes it. False leaves the booster for another time.</summary>
    protected abstract Task<bool> PlayActivateBoosterAnimation();

    /// <summary>For boosters that must be in force before their panel ends.</summary>
    protected void ActivateBooster()
    {
        if (m_isActivated) return;
        m_isActivated = true;
        Data?.OnActivateCallback?.Invoke();
    }

    protected void UseBooster() => Data?.OnUsedCallback?.Invoke();

    /// <summary>The booster appears, and stays long enough for its name to be read.</summary>
    protected Task Reveal()
    {
        AudioManager?.PlaySound("coin").Forget();
        return Play(new Sequence().Append(m_card.DOScale(Kit.PopIn())).AppendPause(LookTime));
    }

    /// <summary>The booster itself goes to a place of the world.</summary>
    protected Task FlyTo(Vector3 target) => Play(new Sequence()
        .Append(m_item.Node.MoveTo(target, FlyTime).SetEase(TweenEase.InOutCubic))
        .Join(m_item.Node.ScaleTo(0.3f, FlyTime).SetEase(TweenEase.InQuad))
        .Join(m_titleGroup.FadeTo(0, LeaveTime))
        .Append(() => m_card.ActiveSelf = false));

    protected Task Play(Tween tween) => m_flourish.Play(tween, DestroyToken);

    protected Task Pause(float seconds) => m_flourish.Pause(seconds, DestroyToken);

    /// <summary>Scrolls the board to a cell.</summary>
    protected Task WaitForFocus(BaseFieldController field, CellController cell)
    {
        var focused = new TaskCompletionSource();
        field.FocusOnCell(cell, () => focused.TrySetResult());
        return focused.Task.WaitAsync(DestroyToken);
    }

    async Task Play()
    {
        try
        {
            await Wait.NextFrame(DestroyToken);
            if (await PlayActivateBoosterAnimation()) ActivateBooster();
            if (m_card.ActiveSelf && m_card.LocalScale != Vector3.Zero) await Play(m_card.ScaleTo(0, LeaveTime).SetEase(TweenEase.InBack));
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            // The player has the booster, even if he did not see it come.
            Log.Exception(e, this);
            ActivateBooster();
        }
        finally
        {
            if (!IsDestroyed) InvokeHidePanel();
        }
    }
}

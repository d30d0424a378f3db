using Zarnock.Engine;
using Zarnock.Engine.Motion;

namespace Zarnock.Game.Ui.Panels;

public enum MoveHorizontalAlign
{
    Center = 0,
    Left = 1,
    Right = 2,
}

public enum MoveVerticalAlign
{
    Center = 0,
    Top = 1,
    Bottom = 2,
}

/// <summary>
/// Moves a part of a panel in and out. Its graph goes to the state "ui_panel_anim_show" on the trigger "play_show", and to
/// "ui_panel_anim_hide" on "play_hide": at once while "use_instance" holds.
/// </summary>
public class UIPanelAnimator(Animator? animator = null, UIPanelAnimator.Config? show = null, UIPanelAnimator.Config? hide = null)
{
    public const string ShownState = "ui_panel_anim_show", HiddenState = "ui_panel_anim_hide";
    public const string ShowTrigger = "play_show", HideTrigger = "play_hide", Instance = "use_instance";

    const float LeastSpeed = 0.01f;

    public Animator? Animator { get; } = animator;
    public Config ShowConfig { get; } = show ?? new();
    public Config HideConfig { get; } = hide ?? new();

    public virtual void PlayShow(bool isInstant) => Play(ShowConfig, isInstant, ShowTrigger, HideTrigger);

    public virtual void PlayHide(bool isInstant) => Play(HideConfig, isInstant, HideTrigger, ShowTrigger);

    /// <summary>True also when there is nothing that could get there.</summary>
    public virtual bool IsShow() => IsIn(ShownState);

    public virtual bool IsHide() => IsIn(HiddenState);

    void Play(Config config, bool isInstant, string trigger, string otherTrigger)
    {
        if (!EngineObject.Exists(Animator)) return;
        Animator.Advance(0);
        Animator.Speed = isInstant ? 0 : config.Speed > 0 ? config.Speed : LeastSpeed;
        Animator.SetBool(Instance, isInstant || config.UseInstance);
        Animator.SetInteger("horizontal_align", (int)config.HorizontalAlign);
        Animator.SetInteger("vertical_align", (int)config.VerticalAlign);
        Animator.SetBool("use_scale", config.UseScale);
        Animator.ResetTrigger(otherTrigger);
        Animator.SetTrigger(trigger);
    }

    bool IsIn(string state) => !EngineObject.Exists(Animator) || !Animator.IsActiveAndEnabled || !Animator.HasState(state) || Animator.CurrentState == state;

    public sealed class Config
    {
        /// <summary>Seconds after the panel has begun to show or hide.</summary>
        public float Delay { get; set; }
        public float Speed { get; set; } = 1;
        public bool UseInstance { get; set; }
        public bool UseScale { get; set; }
        public MoveHorizontalAlign HorizontalAlign { get; set; }
        public MoveVerticalAlign VerticalAlign { get; set; }
    }
}

using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A step about something on the screen that has a <see cref="TutorialTarget"/>. Where that is missing, the lesson ends, and may come again.</summary>
public abstract class TargetTutorialStage : TutorialStage
{
    internal string tutorialId = "tutorial_lvl1", elementId = "element_switch";

    /// <summary>A step that only takes something back needs none.</summary>
    protected virtual bool NeedsTarget => true;

    public sealed override void Handle(Container container, TutorialManager tutorialManager)
    {
        var target = tutorialManager.GetTutorialTarget(tutorialId, elementId)?.Node;
        if (target is not null) Begin(target);
        else if (NeedsTarget) ForceExitTutorial();
        else BeginWithoutTarget();
    }

    protected abstract void Begin(Node target);

    protected virtual void BeginWithoutTarget() => Complete();
}

/// <summary>Lifts a target above the darkness, or puts it back.</summary>
public sealed class SelectElementTutorialStage : TargetTutorialStage
{
    internal bool m_isShow = true;
    internal int m_sortOrder = 100;

    protected override bool NeedsTarget => m_isShow;

    protected override void Begin(Node target)
    {
        if (m_isShow)
        {
            if (target.GetComponent<Canvas>() is not { } canvas) target.Add(canvas = new Canvas());
            (canvas.OverridesSorting, canvas.SortingOrder) = (true, m_sortOrder);
            if (target.GetComponent<CanvasRaycaster>() is null) target.Add(new CanvasRaycaster());
        }
        else
        {
            target.GetComponent<CanvasRaycaster>()?.Destroy();
            target.GetComponent<Canvas>()?.Destroy();
        }
        Complete();
    }
}

/// <summary>Points at a target, or stops pointing.</summary>
public sealed class TutorialHandStage : TargetTutorialStage
{
    internal bool m_isShow = true;
    [Wired] internal TutorialHandController m_handWidget = null!;
    internal Vector3 m_offset;

    protected override bool NeedsTarget => m_isShow;

    internal override void Wire(TutorialWidgets widgets) => m_handWidget ??= widgets.Hand;

    protected override void Begin(Node target)
    {
        if (m_isShow) m_handWidget.PointAt(target, shift: m_offset);
        else m_handWidget.Withdraw();
        Complete();
    }

    protected override void BeginWithoutTarget()
    {
        m_handWidget.Withdraw();
        Complete();
    }
}

/// <summary>Darkens the screen but for a target.</summary>
public sealed class SelectAreaState : TargetTutorialStage
{
    internal bool m_isShow = true;
    [Wired] internal TutorialFadeWidget m_fadeWidget = null!;
    internal Vector2 sizeOffset = TutorialHoles.Margin;
    internal Sprite? m_maskSprite;

    protected override bool NeedsTarget => m_isShow;

    internal override void Wire(TutorialWidgets widgets) => m_fadeWidget ??= widgets.Fade;

    protected override void Begin(Node target)
    {
        if (!m_isShow)
        {
            BeginWithoutTarget();
            return;
        }
        if (target.Rect is { } rect)
        {
            m_fadeWidget.AddHole(TutorialHoles.Ui, rect, rect.Size + sizeOffset, m_maskSprite);
            m_fadeWidget.Show();
        }
        Complete();
    }

    protected override void BeginWithoutTarget()
    {
        m_fadeWidget.Close(TutorialHoles.Ui);
        Complete();
    }
}

/// <summary>Waits until a target is pressed.</summary>
public abstract class BaseClickTutorialStage : TargetTutorialStage
{
    protected override void Begin(Node target)
    {
        if (target.GetComponent<IClickableTarget>() is not { } clickable)
        {
            // Nobody could ever tap it.
            ForceExitTutorial();
            return;
        }
        clickable.EventTargetClicked += Complete;
        OnLeave(() => clickable.EventTargetClicked -= Complete);
        PressByKeys((clickable as UITutorialTarget)?.m_button);
    }
}

public sealed class CustomClickTargetTutorialStage : BaseClickTutorialStage
{
    public CustomClickTargetTutorialStage() => tutorialId = "tutorial_common";
}

/// <summary>The same with a hand on the target.</summary>
public sealed class WaitButtonClickTutorialStage : BaseClickTutorialStage
{
    internal bool m_showTutorialHand = true;
    [Wired] internal TutorialHandController m_handWidget = null!;
    internal Vector3 m_offset;

    internal override void Wire(TutorialWidgets widgets) => m_handWidget ??= widgets.Hand;

    protected override void Begin(Node target)
    {
        if (m_showTutorialHand) m_handWidget.PointAt(target, shift: m_offset);
        base.Begin(target);
    }

    protected override void Complete()
    {
        if (m_showTutorialHand) m_handWidget.Withdraw();
        base.Complete();
    }
}

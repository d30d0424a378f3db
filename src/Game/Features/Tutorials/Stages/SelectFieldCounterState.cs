/*
 * Waits for the counter controller, opens a hole over the element that GetElementTransform picks,
 * and completes. With m_isShow false it closes the group at once, without looking for the
 * controller. A subclass changes only which element is lit.
 */
using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;
using Zarnock.Game.Play.Counters;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Darkens the screen but for the level's counter.</summary>
public class SelectFieldCounterState : OverlayTutorialStage
{
    internal Vector2 sizeOffset = TutorialHoles.Margin;
    internal Sprite? m_maskSprite;

    /// <summary>
    /// Null when no counter is current; Light then opens no hole.
    /// </summary>
    protected virtual UiRect? GetElementTransform(FieldCounterController controller) => controller.CurrentFieldCounter?.AreaTransform;

    protected sealed override void Begin()
    {
        if (m_isShow)
        {
            WhenFound<FieldCounterController>(Light);
            return;
        }
        m_fadeWidget.Close(TutorialHoles.Ui);
        Complete();
    }

    void Light(FieldCounterController controller)
    {
        // Complete stands outside this check, so a level without the counter does not hold up the
        // lesson.
        if (GetElementTransform(controller) is { } area)
        {
            // The size is taken now: an area of 200 by 60 with an offset of 10 by 10 gets 210 by
            // 70.
            m_fadeWidget.AddHole(TutorialHoles.Ui, area, area.Size + sizeOffset, m_maskSprite);
            m_fadeWidget.Show();
        }
        Complete();
    }
}

/// <summary>
/// Lights the timer in place of the current counter, and is passed over where there is none.
/// </summary>
public sealed class SelectLevelTimerFieldState : SelectFieldCounterState
{
    protected override UiRect? GetElementTransform(FieldCounterController controller) => controller.TimerFieldCounter?.AreaTransform;
}

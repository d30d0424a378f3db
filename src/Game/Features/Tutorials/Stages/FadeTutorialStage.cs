using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A step that works with the darkness over the screen.</summary>
public abstract class OverlayTutorialStage : BoardTutorialStage
{
    /// <summary>False takes back what the same step has shown.</summary>
    internal bool m_isShow = true;
    [Wired] internal TutorialFadeWidget m_fadeWidget = null!;

    internal override void Wire(TutorialWidgets widgets) => m_fadeWidget ??= widgets.Fade;
}

/// <summary>Darkens the screen, or lets the light in again.</summary>
public sealed class ShowFadeTutorialStage : OverlayTutorialStage
{
    protected override void Begin()
    {
        _ = m_isShow ? m_fadeWidget.Show() : m_fadeWidget.Hide();
        Complete();
    }
}

/// <summary>Darkens the screen but for some things on the board.</summary>
public abstract class FadeTutorialStage : OverlayTutorialStage
{
    internal Sprite? m_fadeSprite;
    /// <summary>By so much a hole is larger than what it shows.</summary>
    internal Vector2 m_fadeOffset = TutorialHoles.Margin;

    protected virtual string FadeId => TutorialHoles.Cell;

    /// <returns>Whether there is anything to show.</returns>
    protected abstract bool AddFades();

    protected override void Begin()
    {
        if (!m_isShow) RemoveFades();
        else if (AddFades()) m_fadeWidget.Show();
        Complete();
    }

    protected virtual void RemoveFades() => m_fadeWidget.Close(FadeId);

    /// <param name="isClipped">The hole ends where the board does.</param>
    protected void AddFade(UiRect rect, bool isClipped, Vector3 shift = default, float? height = null)
    {
        if (isClipped) m_fadeWidget.SetRectMask(FieldController!.ViewPortRoot);
        m_fadeWidget.AddHole(FadeId, rect, new Vector2(rect.Width, height ?? rect.Height) + m_fadeOffset, m_fadeSprite, isClipped, shift);
    }

    /// <summary>Lights cells, and scrolls to the first.</summary>
    protected bool AddFades(IEnumerable<CellController?> cells, bool isClipped = true, Vector3 shift = default)
    {
        List<CellController> lit = [.. cells.OfType<CellController>()];
        if (lit.Count == 0) return false;
        FieldController!.FocusOnCell(lit[0]);
        foreach (var cell in lit) AddFade(cell.TutorialBarTransform, isClipped, shift);
        return true;
    }
}

/// <summary>Lights the first free cell that is not selected.</summary>
public sealed class FadeInCompletedCellTutorialStage : FadeTutorialStage
{
    protected override bool AddFades() => AddFades([FreeCell]);
}

/// <summary>Lights the cells that have lost their numbers.</summary>
public sealed class FadeHiddenIndexCellsStage : FadeTutorialStage
{
    protected override bool AddFades() => AddFades(Cells.Where(static cell => cell.IsHideCellIndex && !cell.IsCompleted()));
}

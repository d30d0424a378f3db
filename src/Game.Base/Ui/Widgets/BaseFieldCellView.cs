/*
 * Base for the views of field cells: it writes the cell's value into a wired text and leaves the
 * looks to derived classes, as instant states for setting up and as awaitable animations for hits.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>How a cell looks: whole, cracked or open.</summary>
public abstract class BaseFieldCellView : PoolableItem
{
    [Wired] internal Glyphora m_valueSource = null!;

    public void SetValue(string value) => m_valueSource.SetText(value);
    public void SetFontSize(float size) => m_valueSource.FontSize = size;

    public abstract void SetOpenedStateInstant();
    public abstract void SetFullStrengthStateInstant();
    public abstract void SetCrackedStateInstant(int strength);
    public abstract Task PlayOpenAnimation(CancellationToken token);
    public abstract Task PlayCrackAnimation(int strength, CancellationToken token);
}

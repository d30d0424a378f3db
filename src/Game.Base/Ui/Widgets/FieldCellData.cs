namespace Zarnock.Game.Ui.Widgets;

/// <summary>A cell of a field that is cracked open: so many hits until it shows what is in it.</summary>
public class FieldCellData(int x, int y, string value, int maxStrength, int strength = 0)
{
    public int X => x;
    public int Y => y;
    public string Value => value;
    public int MaxStrength => maxStrength;
    public int Strength { get; private set; } = strength;

    public void SetStrength(int value) => Strength = Math.Max(value, 0);
}

namespace Zarnock.Engine.UI;

/// <summary>Clips something to a rectangle that may move without telling.</summary>
public interface IClipper
{
    void UpdateClipping();
}

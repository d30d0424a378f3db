using System.Numerics;

namespace Halvane;

/// <summary>Counts taps or clicks that fall close together.</summary>
public struct TapChain
{
    double lastTime;
    Vector2 lastPosition;

    public int Count { get; private set; }

    /// <summary>Counts a press, or begins anew with it.</summary>
    public int Advance(Vector2 position, double time, float window, float slopPx)
    {
        Count = time - lastTime <= window && Vector2.Distance(position, lastPosition) <= slopPx ? Count + 1 : 1;
        Stamp(position, time);
        return Count;
    }

    /// <summary>Has the next press measured from here.</summary>
    public void Stamp(Vector2 position, double time) => (lastPosition, lastTime) = (position, time);

    public void Reset(int count = 0) => this = new() { Count = count };
}

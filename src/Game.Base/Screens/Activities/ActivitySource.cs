using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Screens.Activities;

/// <summary>Gives a part of a screen one look while something is so, and another one while it is not.</summary>
public abstract class ActivitySource : Component
{
    public abstract void Activate();

    public abstract void Deactivate();

    public abstract void SetActive(bool active);
}

public abstract class BaseActivitySource : ActivitySource
{
    public sealed override void SetActive(bool active)
    {
        if (active) Activate();
        else Deactivate();
    }
}

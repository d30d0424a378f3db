using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Tells everybody who wants to know that the player pressed the back key: Escape.</summary>
public sealed class EscapeInputHandler : ITickable
{
    readonly Hook<bool> m_back = new();

    public event Action<bool> BackAndroidEvent { add => m_back.Add(value); remove => m_back.Remove(value); }

    public void Tick()
    {
        if (InputState.Current.WentDown(Key.Escape)) m_back.Run(true);
    }
}

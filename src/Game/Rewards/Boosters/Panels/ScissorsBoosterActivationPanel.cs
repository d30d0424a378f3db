using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Play.Keyboard;

namespace Zarnock.Game.Rewards;

/// <summary>Scissors sweep over the keyboard, and leave the keys that the level needs.</summary>
public sealed class ScissorsBoosterActivationPanel : BaseGameBoosterActivationPanel
{
    const float Overrun = 202;

    protected override async Task<bool> PlayActivateBoosterAnimation()
    {
        if (Scene.FindFirst<BaseKeyboardController>() is not { } keyboard) return false;
        await Reveal();
        var keys = keyboard.TargetTransform;
        var (middle, reach) = (keys.Node.Middle(), new Vector3(keys.Width / 2 + Overrun, 0, 0));
        await Play(new Sequence().Append(m_item.Node.MoveTo(middle - reach, 0.3f).SetEase(TweenEase.InQuad)).Join(m_titleGroup.FadeTo(0, 0.2f)));
        m_item.SetBackgroundActive(false);
        m_item.Node.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.PI / 2);
        var sweep = new Sequence().Append(m_item.Node.MoveTo(middle + reach, 0.8f).SetEase(TweenEase.Linear));
        foreach (var key in keyboard.GetUnusedButtons()) _ = sweep.Join(key.PlayPreBoosterAnimation());
        await Play(sweep);
        m_card.ActiveSelf = false;
        return true;
    }
}

using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Fireworks;

/// <summary>What the screens of the fireworks have in common.</summary>
static class FireworksKit
{
    const int Rockets = 5;

    public static Node Rocket(UiRect rect) => Kit.Icon("fireworks-rocket", rect, Color.White);

    /// <summary>A crate under the evening sky, with room for rockets.</summary>
    public static Node Box(out FireworksBoxWidget box)
    {
        box = new() { m_fireworks = [.. Enumerable.Range(-Rockets / 2, Rockets).Select(Standing)] };
        var stage = Kit.Box(UiRect.Box(100, 480), Color.Hex("2F3560"), 40,
        [
            box.m_lights = new("Lights", active: false, rect: UiRect.Fill()) { Kit.Icon("fireworks-bursts", UiRect.Box(760, 330, 0, 70), Color.White) },
            new Node("Load", rect: UiRect.Fill())
            {
                (box.m_load = new CanvasGroup()),
                box.m_fireworks,
                (box.m_crate = Kit.Icon("fireworks-crate", UiRect.Box(460, 170, 0, -130), Color.White)),
            },
            RewardTemplates.Sparks(out box.m_sparks, reach: 0.7f),
        ]);
        stage.Add(box);
        return stage;

        static Node Standing(int place)
        {
            var rocket = Rocket(UiRect.Box(96, 240, place * 74, 10 - 10 * place * place));
            rocket.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -place * 0.12f);
            return rocket;
        }
    }

    public static Node Marks(out FireworksMarksWidget marks) =>
        new("Marks", rect: UiRect.Box(100, 30)) { (marks = new()), new RowLayout { Spacing = 14, ControlsWidth = true, ExpandsWidth = true } };

    /// <summary>The marks and what is said about them; once the booster is lit, how long it lasts.</summary>
    public static Node Progress(out FireworksProgressWidget widget)
    {
        widget = new();
        return new("Progress", rect: UiRect.Box(100, 100))
        {
            widget, new ColumnLayout { Spacing = 26, ControlsWidth = true, ExpandsWidth = true }, new SizeFitter { Height = SizeFit.Preferred },
            Marks(out widget.m_marks), Kit.Progress(UiRect.Box(100, 30), out widget.m_timerProgressBar),
            Kit.Text("", 48, out widget.m_timerText, FontWeight.ExtraBold, rect: UiRect.Box(100, 56)),
            Kit.Message(out widget.m_goalText, size: 38),
        };
    }
}

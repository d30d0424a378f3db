using System.Numerics;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Effects;

/// <summary>Plays effects by their ids, anywhere. What it returns is null for an unknown id.</summary>
public interface IEffectsModule
{
    Node EffectsRoot { get; }

    /// <summary>Over all screens; null before the game is entered.</summary>
    Node? UiEffectsRoot { get; }

    /// <summary>On something, and moving with it.</summary>
    EffectComponent? ShowEffect(string id, Node parent);

    /// <summary>At a point of the world, which all screens share.</summary>
    EffectComponent? ShowEffect(string id, Vector3 position, bool inUI, Quaternion? rotation = null);
}

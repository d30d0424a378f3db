using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Finds the handles and the menu that a field presents through.</summary>
static class TouchPresentation
{
    static readonly HashSet<Type> missingReported = [];

    /// <summary>The shared instance of the field's own template, or else of the project's.</summary>
    public static T? Resolve<T>(ITemplate<T>? template, ITemplate<T>? projectDefault, Canvas? referenceCanvas) where T : Component
    {
        if ((template ?? projectDefault) is { } chosen) return TouchOverlayRegistry.GetOrCreate(chosen, referenceCanvas);
        if (missingReported.Add(typeof(T)))
            Log.Warning($"[Glyphora] A field has no {typeof(T).Name} template to present: give one to the field, or to GlyphoraSettings for all fields.");
        return null;
    }

    public static Vector2 ToScreen(this Canvas? canvas, Vector3 world) =>
        canvas?.EventCamera is { } camera ? camera.WorldToScreen(world).AsVector2() : UiScreen.ToScreen(world);
}

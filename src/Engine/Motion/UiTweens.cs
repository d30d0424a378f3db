/*
 * Builds tweens for UI objects and materials by handing a getter, a setter and an end value to
 * Tween.To. The new tween enters the list of playing tweens at once, but reads its start value
 * only when its first round begins, after any delay. The lambdas are static, so the object reaches
 * them as an argument, and it is also the target by which Tweens finds the tween.
 */
using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Motion;

/// <summary>Movements of what a canvas shows: colours, fills, layouts, scroll positions, materials.</summary>
public static class UiTweens
{
    extension(Graphic graphic)
    {
        public Tween ColorTo(Color color, float duration) =>
            Tween.To(graphic, static g => g.Color, static (g, v) => g.Color = v, color, duration);

        // Takes the present colour anew at each move and replaces only its alpha, so red, green
        // and blue may change meanwhile. ColorTo writes alpha as well and would compete with it.
        public Tween FadeTo(float alpha, float duration) =>
            Tween.To(graphic, static g => g.Color.A, static (g, v) => g.Color = g.Color.WithAlpha(v), alpha, duration);
    }

    extension(CanvasGroup group)
    {
        // A second fade doesn't stop the first: both write Alpha until they end, unless
        // Tweens.Kill(group) comes between.
        public Tween FadeTo(float alpha, float duration) =>
            Tween.To(group, static g => g.Alpha, static (g, v) => g.Alpha = v, alpha, duration);
    }

    extension(Image image)
    {
        public Tween FillTo(float amount, float duration) =>
            Tween.To(image, static i => i.FillAmount, static (i, v) => i.FillAmount = v, amount, duration);
    }

    extension(Slider slider)
    {
        // With SetRelative the value is a way to go: from 3, a value of 2 ends at 5.
        public Tween ValueTo(float value, float duration) =>
            Tween.To(slider, static s => s.Value, static (s, v) => s.Value = v, value, duration);
    }

    extension(ScrollRect scroll)
    {
        /// <summary>To a share of the way that the content can move: 0 is left and bottom.</summary>
        public Tween ScrollTo(Vector2 position, float duration) =>
            Tween.To(scroll, static s => s.NormalizedPosition, static (s, v) => s.NormalizedPosition = v, position, duration);

        public Tween ScrollVerticallyTo(float position, float duration) =>
            Tween.To(scroll, static s => s.VerticalPosition, static (s, v) => s.VerticalPosition = v, position, duration);

        public Tween ScrollHorizontallyTo(float position, float duration) =>
            Tween.To(scroll, static s => s.HorizontalPosition, static (s, v) => s.HorizontalPosition = v, position, duration);
    }

    extension(LayoutGroup layout)
    {
        // Moves as a Vector4, which tweens can mix; the setter turns each step back into Edges.
        public Tween PaddingTo(Edges padding, float duration) =>
            Tween.To(layout, static l => (Vector4)l.Padding, static (l, v) => l.Padding = v, (Vector4)padding, duration);
    }

    extension(LayoutElement element)
    {
        public Tween MinHeightTo(float height, float duration) =>
            Tween.To(element, static e => e.MinHeight, static (e, v) => e.MinHeight = v, height, duration);

        public Tween PreferredHeightTo(float height, float duration) =>
            Tween.To(element, static e => e.PreferredHeight, static (e, v) => e.PreferredHeight = v, height, duration);
    }

    /// <summary>
    /// The property travels with the material in a tuple. SetTarget then names the material alone,
    /// so that stopping by material finds the tween.
    /// </summary>
    extension(Material material)
    {
        /// <summary>The property is known by <c>Shader.Id</c>.</summary>
        public Tween FloatTo(int property, float value, float duration) => Tween.To((material, property),
            static p => p.material.GetFloat(p.property), static (p, v) => p.material.SetFloat(p.property, v), value, duration).SetTarget(material);

        public Tween VectorTo(int property, Vector4 value, float duration) => Tween.To((material, property),
            static p => p.material.GetVector(p.property), static (p, v) => p.material.SetVector(p.property, v), value, duration).SetTarget(material);
    }
}

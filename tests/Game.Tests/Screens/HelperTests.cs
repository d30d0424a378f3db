using System.Numerics;
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Screens.Layouts;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Tests.Screens;

public sealed class HelperTests : IDisposable
{
    readonly ScreenHost m_host = new();

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void Large_numbers_are_short_whatever_their_size()
    {
        Assert.Equal(["999", "1.0K", "999.9K", "1.9M", "-5000"], ((int[])[999, 1000, 999_999, 1_999_999, -5000]).Select(number => number.ToShortString()));
        Assert.Equal(("5000", "2 K", "12.3"), (5000.ToShortString(threshold: 10_000), 2000.ToShortString(cutZeros: true, useSpace: true), 12.34f.ToShortString()));
        Assert.Equal(("9223372036854.7M", "1E+300", "NaN"), (long.MaxValue.ToShortString(999), 1e300.ToShortString(999), float.NaN.ToShortString()));
    }

    [Fact]
    public void Rectangles_are_measured_together_and_cut_below()
    {
        var (left, right) = (UiRect.Box(100, 100, -50), UiRect.Box(100, 200, 50));
        var parent = new Node("Parent", rect: UiRect.Fill()) { new Node("Left", rect: left), new Node("Right", rect: right) };
        parent.LocalScale = new(2);
        m_host.Show(parent);
        Assert.Equal(new Rect(-100, -100, 200, 200), new[] { left, right }.GetBoundsRectOfRects(parent));
        Assert.False(left.IsRectCoveredAnotherRect(right));

        right.ClampRectTransformBottom(new Rect(0, -20, 1, 1));
        Assert.Equal(new Rect(0, -20, 100, 120), new[] { right }.GetBoundsRectOfRects(parent));
    }

    /// <summary>For templates that move parts of a layout by themselves, or were drawn for more room than they get.</summary>
    [Fact]
    public void Layouts_can_be_held_still_and_parts_shrink_with_their_container()
    {
        var (column, part, container) = (new ColumnLayout(), new Node("Part", rect: UiRect.Box(10, 10)), UiRect.Box(100, 150));
        var still = new LayoutGroupWidget { m_layoutGroup = column };
        var scaler = new UIElementScaler { m_targetTransform = container, m_originalHeight = 200, m_scaleElements = [part] };
        m_host.Show(new Node("Container", rect: container) { column, still, scaler, part });
        m_host.Wait(0.1);
        still.DisableLayout();
        part.Rect!.AnchoredPosition = new(7, 7);
        m_host.Wait(0.1);
        Assert.Equal((new Vector2(7, 7), 0.75f), (part.Rect.AnchoredPosition, part.LocalScale.X));

        container.SizeDelta = new(100, 250);
        scaler.UpdateScale();
        still.EnableLayout();
        m_host.Wait(0.1);
        Assert.NotEqual(new Vector2(7, 7), part.Rect.AnchoredPosition);
        Assert.Equal(1, part.LocalScale.X);
    }

    [Fact]
    public void A_date_of_the_settings_must_exist()
    {
        var leapDay = JsonConvert.DeserializeObject<SerializedDateTime>("""{ "year": 2028, "month": 2, "day": 29, "hour": 23 }""");
        Assert.Equal(new DateTime(2028, 2, 29, 23, 0, 0), leapDay.ToDateTime());
        Assert.Throws<ArgumentOutOfRangeException>(() => (leapDay with { Year = 2027 }).ToDateTime());
    }

    [Fact]
    public void A_material_that_is_returned_twice_is_lent_once()
    {
        var shader = Shader.Find("Project/UI/Glare")!;
        var material = MaterialPool.Rent(shader);
        MaterialPool.Return(material);
        MaterialPool.Return(material);
        Assert.Same(material, MaterialPool.Rent(shader));
        Assert.NotSame(material, MaterialPool.Rent(shader));
    }

    [Fact]
    public void Pooled_things_come_back_once_and_outlive_their_pool()
    {
        var (pools, template) = (m_host.Get<PoolManager>(), new SparkTemplate());
        var (first, second) = (pools.Spawn(template), pools.Spawn(template));
        first.PlayEffect();
        first.Dispose();
        first.Dispose();
        Assert.Same(first, pools.Spawn(template));
        // The time of its earlier use no longer counts.
        m_host.Wait(1);
        Assert.True(first.Node.ActiveSelf);

        second.PlayEffect();
        m_host.Wait(1);
        Assert.True(pools.ReleasePool(template));
        m_host.Wait(0.1);
        Assert.Equal((false, true, false), (first.IsDestroyed, second.IsDestroyed, pools.ReleasePool(template)));
    }

    sealed class SparkTemplate : Template<EffectPoolableItem>
    {
        protected override Node Build(EffectPoolableItem item)
        {
            (item.m_autoDeactivate, item.m_deactivateDelay) = (true, 0.5f);
            return new("Spark") { item };
        }
    }
}

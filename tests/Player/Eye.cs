using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Player;

/// <summary>Something on a screen that a reader stumbles over.</summary>
/// <param name="Place">In the world of the canvases.</param>
public sealed record Stumble(string Screen, string Text, string What, Rect Place)
{
    public override string ToString() => $"{Screen}: \"{Text}\" {What}";
}

/// <summary>
/// Reads the screen as a player does, and tells what can't be read: letters on which something lies, or that are cut off or have left their frame or the
/// window, and words that hardly stand out from what is behind them. It goes by what is drawn, so there must be a graphics card; and it looks at a
/// screen that has come to rest.
/// </summary>
public sealed partial class Eye
{
    /// <summary>Pixels have whole numbers, from which the colour of a letter is worked out.</summary>
    const float Inexactness = 0.1f;

    /// <summary>How much of a letter's ink may be missing, and how much of it may stand on a ground that is too much like it.</summary>
    const float MostHidden = 0.2f, MostPale = 0.4f;

    /// <summary>What lets less than this of a screen through leaves it behind.</summary>
    const float Veil = 0.25f;

    /// <summary>Pixels with less ink are the soft edges of a letter.</summary>
    const float Ink = 0.6f;

    /// <summary>Units: how far a text may reach over its frame, and how close something else may come.</summary>
    const float Tolerance = 2, LeastGap = 3;

    static readonly Rect s_window = new(Vector2.Zero, UiScreen.ReferenceSize);

    /// <summary>A letter that touches the edge may go on behind it.</summary>
    static readonly Rect s_inside = Edges.All(1).Shrink(s_window);

    readonly List<Layer> m_layers = [];
    readonly List<Letter> m_letters = [];
    readonly Vector2Int m_size = Gpu.Current.ScreenSize;

    readonly bool m_isUntold;

    Eye(bool isUntold) => m_isUntold = isUntold;

    /// <summary>One thing that is drawn, and how much it hides.</summary>
    readonly record struct Layer(CanvasRenderer Renderer, Rect Area, float Alpha, Glyphora? Text);

    sealed class Letter(int layer, Rect area)
    {
        public int Layer { get; } = layer;
        public Rect Area { get; } = area;
        public Rect Ink { get; set; }
        public float Hidden { get; set; }
        public float Contrast { get; set; } = 21;
        public bool IsPale { get; set; }
    }

    /// <summary>All that is wrong with what the screen shows now.</summary>
    /// <param name="isUntold">Nobody has told the screen yet which of several things to show in one place: it shows them all.</param>
    public static List<Stumble> Look(bool isUntold = false) => new Eye(isUntold).FindAll();

    /// <summary>
    /// What there is to read, as far as it matters to whether it can be read. Numbers are told by their length, and a board by its rows: to fill in one more
    /// letter doesn't make another screen of it.
    /// </summary>
    public static string Sketch()
    {
        var (eye, lines) = (new Eye(isUntold: false), new SortedSet<string>(StringComparer.Ordinal));
        eye.Collect();
        foreach (var (renderer, area, alpha, text) in eye.m_layers.Skip(eye.FindFront()))
        {
            var look = $"{renderer.Node.Name} {alpha:0.0} {text?.Color}";
            if (text is null) lines.Add(look);
            else if (text.RawText.Length < 3) lines.UnionWith([look, $"{renderer.Node.Position.Y:0}"]);
            else lines.Add($"{look} {renderer.Node.Position.X:0} {renderer.Node.Position.Y:0} {Digit.Replace(text.RawText.ToString(), "0")}");
        }
        return string.Join('\n', lines);
    }

    /// <summary>Leaves in a folder what was found, and a picture in which it is marked.</summary>
    /// <param name="name">Of both files.</param>
    /// <param name="where">Said before each line.</param>
    public static void Write(List<Stumble> stumbles, string folder, string name, string where)
    {
        if (stumbles.Count == 0) return;
        var picture = Draw();
        foreach (var stumble in stumbles) Mark(picture, stumble.Place);
        picture.Save(Path.Combine(folder, $"{name}.png"));
        File.WriteAllLines(Path.Combine(folder, $"{name}.txt"), stumbles.Select(stumble => $"{where}: {stumble}"));
    }

    static void Mark(Picture picture, Rect place)
    {
        const float Room = 6, Line = 3;
        var (min, max) = (UiScreen.ToScreen(new(place.Position, 0)) - new Vector2(Room), UiScreen.ToScreen(new(place.Position + place.Size, 0)) + new Vector2(Room));
        for (var y = Math.Max((int)min.Y, 0); y < Math.Min(max.Y, picture.Height); y++)
            for (var x = Math.Max((int)min.X, 0); x < Math.Min(max.X, picture.Width); x++)
                if (x < min.X + Line || x >= max.X - Line || y < min.Y + Line || y >= max.Y - Line) picture[x, y] = new(255, 0, 0);
    }

    List<Stumble> FindAll()
    {
        Canvases.GetDraws();
        Collect();
        var first = FindFront();
        for (var i = first; i < m_layers.Count; i++)
            if (m_layers[i].Text is not null) ReadLetters(i);
        if (m_letters.Count == 0) return [];
        var drawn = Draw(m_letters);
        foreach (var letters in Separate()) Measure(letters, drawn, DrawWithout(letters), DrawAlone(letters));
        return [.. m_letters.GroupBy(letter => m_layers[letter.Layer].Text!).SelectMany(text => FindFaults(text.Key, [.. text])), .. FindLostRows(first)];
    }

    /// <summary>What lies behind a popup is not there to be read.</summary>
    int FindFront() => 1 + m_layers.FindLastIndex(static layer => layer is { Text: null, Alpha: > Veil } && layer.Area.Including(s_window) == layer.Area);

    void Collect()
    {
        var texts = Scene.FindAll<Glyphora>().SelectMany(static text => text.CanvasRenderers.Select(renderer => (renderer, text))).ToDictionary();
        foreach (var canvas in Canvases.Sorted)
        {
            if (!canvas.WasShown) continue;
            foreach (var (renderer, isPop) in canvas.Drawing.Order)
            {
                // Masks and holes are drawn into what nobody sees. The layer with the holes comes after them.
                if (!renderer.IsVisible || renderer.Mesh.IndexCount == 0 || renderer.Node.GetComponent<Hole>() is not null) continue;
                if (isPop != renderer.Node.GetComponent<HoleMask>() is not null) continue;
                var text = texts.GetValueOrDefault(renderer);
                var alpha = renderer.Color.A * renderer.InheritedAlpha * (text is null ? renderer.Graphic?.Color.A ?? 1 : 1);
                var area = renderer.Node.Rect!.GetBounds();
                m_layers.Add(new(renderer, ClipOf(renderer) is { } clip ? area.Within(clip) : area, alpha, text));
            }
        }
    }

    /// <summary>What masks show of it.</summary>
    static Rect? ClipOf(CanvasRenderer renderer)
    {
        if (!renderer.HasRectClipping || Canvas.Above(renderer.Node) is not { RootCanvas.Node: var root }) return null;
        var (min, max) = (root.TransformPoint(new(renderer.ClipRect.Position, 0)), root.TransformPoint(new(renderer.ClipRect.Position + renderer.ClipRect.Size, 0)));
        return Rect.FromMinMax(min.AsVector2(), max.AsVector2());
    }

    void ReadLetters(int layer)
    {
        var renderer = m_layers[layer].Renderer;
        var vertices = renderer.Mesh.GetVertices();
        var stride = renderer.Mesh.Layout.Stride();
        ref readonly var toWorld = ref renderer.Node.LocalToWorld;
        for (var first = 0; first + 4 <= renderer.Mesh.VertexCount; first += 4)
        {
            var (min, max) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
            for (var corner = first; corner < first + 4; corner++)
            {
                var place = Vector3.Transform(MemoryMarshal.Read<Vector3>(vertices[(corner * stride)..]), toWorld).AsVector2();
                (min, max) = (Vector2.Min(min, place), Vector2.Max(max, place));
            }
            m_letters.Add(new(layer, Rect.FromMinMax(min, max)));
        }
    }

    /// <summary>Texts that lie on each other are measured apart: the ink of one isn't missing in the other.</summary>
    List<List<Letter>> Separate()
    {
        var sets = new List<List<Letter>>();
        foreach (var text in m_letters.GroupBy(letter => m_layers[letter.Layer].Text))
        {
            var set = sets.Find(set => !set.Exists(one => text.Any(other => LieOnEachOther(one.Area, other.Area))));
            if (set is null) sets.Add(set = []);
            set.AddRange(text);
        }
        return sets;

        // More than with their soft rims.
        static bool LieOnEachOther(Rect one, Rect other) =>
            one.Within(other).Size is var common && common.X * common.Y > 0.1f * Math.Min(one.Width * one.Height, other.Width * other.Height);
    }

    /// <summary>The window, or only as much of it as some letters take: the rest of the picture is of no matter.</summary>
    static Picture Draw(List<Letter>? letters = null)
    {
        if (letters is not null) Gpu.Current.Limit = FrameRenderer.PixelsAround(letters.Select(static letter => letter.Area).Aggregate(static (all, one) => all.Including(one)));
        FrameRenderer.Draw(static () => { });
        Gpu.Current.Limit = null;
        return Picture.OfScreen();
    }

    Picture DrawWithout(List<Letter> letters)
    {
        var renderers = letters.Select(letter => m_layers[letter.Layer].Renderer).Distinct().ToList();
        foreach (var renderer in renderers) renderer.Cull = true;
        var picture = Draw(letters);
        foreach (var renderer in renderers) renderer.Cull = false;
        return picture;
    }

    /// <summary>Whole, whatever lies on them: only the alpha counts.</summary>
    Picture DrawAlone(List<Letter> letters)
    {
        using var target = new RenderTarget(m_size.X, m_size.Y, 24, name: "Letters");
        var commands = new CommandList("Letters");
        commands.SetTarget(target);
        commands.SetViewport(new(default, UiScreen.PixelSize));
        // Masks let everything through.
        commands.Clear(stencil: 255);
        var (min, max) = (UiScreen.ToWorld(Vector2.Zero), UiScreen.ToWorld(UiScreen.PixelSize));
        commands.SetViewProjection(Matrix4x4.Identity, Matrix4x4.CreateOrthographicOffCenter(min.X, max.X, min.Y, max.Y, -10_000, 10_000));
        var properties = new PropertyBlock();
        foreach (var renderer in letters.Select(letter => m_layers[letter.Layer].Renderer).Distinct())
        {
            properties.Clear();
            if (renderer.Texture is not null) properties.SetTexture(ShaderIds.MainTexture, renderer.Texture);
            for (var i = 0; i < renderer.MaterialCount; i++)
                if (renderer.GetMaterial(i) is { } material)
                    commands.Draw(renderer.Mesh, renderer.Node.LocalToWorld, material, Math.Min(i, renderer.Mesh.SubMeshCount - 1), properties: properties);
        }
        Gpu.Current.Execute(commands);
        var picture = new Picture(m_size.X, m_size.Y);
        Gpu.Current.Read(target, new(0, 0, m_size.X, m_size.Y), MemoryMarshal.AsBytes(picture.Pixels.AsSpan()));
        return picture;
    }

    /// <param name="drawn">The screen.</param>
    /// <param name="ground">The screen without its letters.</param>
    /// <param name="alone">Nothing but them.</param>
    static void Measure(List<Letter> letters, Picture drawn, Picture ground, Picture alone)
    {
        foreach (var letter in letters)
        {
            var (from, to) = (Vector2.Max(UiScreen.ToScreen(new(letter.Area.Position, 0)), default),
                Vector2.Min(UiScreen.ToScreen(new(letter.Area.Position + letter.Area.Size, 0)), UiScreen.PixelSize));
            var (ink, hidden, pale) = (0, 0, 0);
            var (min, max) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
            for (var y = (int)from.Y; y < (int)to.Y; y++)
            {
                for (var x = (int)from.X; x < (int)to.X; x++)
                {
                    var share = alone[x, y].A / 255f;
                    if (share < Ink) continue;
                    ink++;
                    (min, max) = (Vector2.Min(min, new(x, y)), Vector2.Max(max, new(x + 1, y + 1)));
                    var (seen, behind) = ((Color)drawn[x, y], (Color)ground[x, y]);
                    if (seen == behind)
                    {
                        hidden++;
                        continue;
                    }
                    var contrast = Contrast.Of(Unmix(seen, behind, share), behind);
                    if (contrast >= Contrast.Readable - Inexactness) continue;
                    pale++;
                    letter.Contrast = Math.Min(letter.Contrast, contrast);
                }
            }
            if (ink == 0) continue;
            letter.Ink = Rect.FromMinMax(UiScreen.ToWorld(min).AsVector2(), UiScreen.ToWorld(max).AsVector2());
            letter.Hidden = hidden / (float)ink;
            letter.IsPale = pale > MostPale * ink;
        }
    }

    /// <summary>The colour of which so much was laid over another.</summary>
    static Color Unmix(Color seen, Color behind, float share)
    {
        var whole = Color.Lerp(behind, seen, 1 / share);
        return new(Math.Clamp(whole.R, 0, 1), Math.Clamp(whole.G, 0, 1), Math.Clamp(whole.B, 0, 1));
    }

    IEnumerable<Stumble> FindFaults(Glyphora text, List<Letter> letters)
    {
        foreach (var fault in Wording.FindFaults(text)) yield return new(PanelOf(text.Node), text.RawText.ToString(), fault, text.Rect.GetBounds());
        // What waits beside the window isn't there yet.
        letters.RemoveAll(letter => letter.Ink == default || !s_window.Contains(letter.Area.Center) || CanBeScrolledIn(text.Node, letter.Ink));
        if (letters.Count == 0) yield break;
        var ink = letters.Select(static letter => letter.Ink).Aggregate(static (all, one) => all.Including(one));
        var words = text.RawText.ToString();
        if (m_isUntold && m_layers.Exists(layer => layer.Text is { } other && other != text && layer.Area.Overlaps(ink) && AreOneOrTheOther(text.Node, other.Node))) yield break;
        var hidden = letters.MaxBy(static letter => letter.Hidden)!;
        if (hidden.Hidden > MostHidden && FindCover(hidden) is { } cover)
        {
            var isReplaced = m_isUntold || letters.TrueForAll(static letter => letter.Hidden > 0.98f);
            if (cover.Node.FindAbove<MayCover>() is not null || isReplaced && AreOneOrTheOther(text.Node, cover.Node)) yield break;
            yield return Tell($"is covered by \"{PathOf(cover.Node)}\" ({hidden.Hidden:P0} of a letter)", hidden.Ink);
        }
        else if (hidden.Hidden > MostHidden && ClipOf(m_layers[hidden.Layer].Renderer) is { } clip && clip.Including(hidden.Ink) != clip)
            yield return Tell($"is cut off ({hidden.Hidden:P0} of a letter)", hidden.Ink);
        // Less than all of it is a rim.
        else if (hidden.Hidden > 0.98f) yield return Tell("has the colour of its ground", hidden.Ink);
        else if (letters.Select(letter => FindNeighbour(letter)).FirstOrDefault(static found => found is not null) is { } neighbour
            && !(m_isUntold && AreOneOrTheOther(text.Node, neighbour.Node)))
            yield return Tell($"is touched by \"{PathOf(neighbour.Node)}\"", ink);
        // What can't be pressed now says so by being pale.
        else if (text.Node.FindAbove<Button>()?.IsInteractable != false && letters.Where(static letter => letter.IsPale).MinBy(static letter => letter.Contrast) is { } pale)
            yield return Tell($"has a contrast of {pale.Contrast:0.0}", pale.Ink);
        if (ink.Including(s_inside) != s_inside) yield return Tell("leaves the window", ink);
        else if (FindFrame(text.Node, ink) is { } frame && Beyond(ink, frame.Area) is > Tolerance and var way)
            yield return Tell($"reaches {way:0} over \"{PathOf(frame.Renderer.Node)}\"", ink);

        Stumble Tell(string what, Rect place) => new(PanelOf(text.Node), words, what, place);
    }

    /// <summary>Texts that a list or board hides behind its edge, where the window has a free place for all that is there.</summary>
    IEnumerable<Stumble> FindLostRows(int first)
    {
        var shown = m_layers[first..];
        foreach (var mask in Scene.FindAll<RectMask>())
        {
            if (!shown.Exists(layer => PlayedGame.IsWithin(layer.Renderer.Node, mask.Node))) continue;
            var view = mask.Rect.GetBounds();
            var frame = FindFrame(mask.Node, view)?.Area ?? s_window;
            var others = shown.FindAll(layer => layer.Alpha > Veil && !PlayedGame.IsWithin(layer.Renderer.Node, mask.Node)
                && (layer.Text is not null || layer.Renderer.Node.FindAbove<Button>() is not null));
            var lost = from text in mask.Node.FindAllBelow<Glyphora>()
                       let area = text.Rect.GetBounds()
                       where !text.RawText.IsEmpty && !area.Overlaps(view) && text.Color.A * CanvasGroup.AlphaAbove(text.Node) > Veil
                       group (text, area) by area.YMax <= view.YMin ? Vector2.UnitY : area.YMin >= view.YMax ? -Vector2.UnitY : new(area.XMax <= view.XMin ? 1 : -1, 0);
            foreach (var side in lost)
            {
                // As wide as the list, or as high.
                var all = side.Select(static one => one.area).Aggregate(static (all, one) => all.Including(one));
                var room = side.Key.X == 0 ? all with { X = view.X, Width = view.Width } : all with { Y = view.Y, Height = view.Height };
                if (frame.Including(room) != frame || others.Exists(layer => layer.Area.Overlaps(room))) continue;
                yield return new(PanelOf(mask.Node), side.First().text.RawText.ToString(), $"lies behind the edge of \"{PathOf(mask.Node)}\", though there is room for it", all);
            }
        }
    }

    /// <summary>Whether a letter is cut by the edge of a list, of which a bar says that it goes on there.</summary>
    static bool CanBeScrolledIn(Node text, Rect ink) =>
        ScrollRect.Above(text) is { VerticalBar.IsActiveAndEnabled: true, Content: { } content } list && content.GetBounds() is var all && all.Including(ink) == all
        && list.Viewport.GetBounds() is var view && (ink.YMin < view.YMin || ink.YMax > view.YMax);

    /// <summary>Whether two things are parts of such as have the same place.</summary>
    static bool AreOneOrTheOther(Node one, Node other)
    {
        while (one.Parent is { } parent && !PlayedGame.IsWithin(other, parent)) one = parent;
        while (other.Parent is { } parent && parent != one.Parent) other = parent;
        var (a, b) = (AreaBelow(one), AreaBelow(other));
        var (common, all) = (a.Within(b).Size, a.Including(b).Size);
        return common.X * common.Y > 0.6f * all.X * all.Y;
    }

    /// <summary>Some nodes are mere points, around which things stand.</summary>
    static Rect AreaBelow(Node node)
    {
        while (node.Rect!.Size == Vector2.Zero && node.Children.Count > 0) node = node.Children[0];
        return node.Rect.GetBounds();
    }

    /// <summary>The topmost thing over a letter.</summary>
    CanvasRenderer? FindCover(Letter letter)
    {
        for (var i = m_layers.Count - 1; i > letter.Layer; i--)
            if (m_layers[i].Alpha > Veil && m_layers[i].Text != m_layers[letter.Layer].Text && m_layers[i].Area.Overlaps(letter.Ink)) return m_layers[i].Renderer;
        return null;
    }

    /// <summary>A plate that was laid so close to a letter that it seems to cut it.</summary>
    CanvasRenderer? FindNeighbour(Letter letter)
    {
        var around = new Rect(letter.Ink.Position - new Vector2(LeastGap), letter.Ink.Size + new Vector2(2 * LeastGap));
        return m_layers.Skip(letter.Layer + 1).FirstOrDefault(layer => layer.Alpha > Veil && layer.Area.Overlaps(around) && layer.Area.Including(letter.Ink) != layer.Area
            && layer.Renderer.Graphic is Shape { Color.A: > Veil } plate && IsOn(plate, layer.Area, around) && layer.Renderer.Node.FindAbove<MayCover>() is null).Renderer;
    }

    /// <summary>Whether a rectangle reaches further into a plate than its round corners.</summary>
    static bool IsOn(Shape plate, Rect area, Rect around)
    {
        var corner = Math.Min(plate.Corners.TopLeft, Math.Min(area.Width, area.Height) / 2 - 1);
        return new Edges(Left: corner, Right: corner).Shrink(area).Overlaps(around) || new Edges(Bottom: corner, Top: corner).Shrink(area).Overlaps(around);
    }

    /// <summary>The card, button or bubble on which a text stands.</summary>
    Layer? FindFrame(Node text, Rect ink)
    {
        for (var node = text.Parent; node is not null; node = node.Parent)
            if (m_layers.Find(layer => layer.Renderer.Node == node && layer is { Text: null, Alpha: > Veil }) is { Renderer: not null } frame && frame.Area.Contains(ink.Center))
                return frame;
        return null;
    }

    static float Beyond(Rect ink, Rect frame) =>
        Math.Max(Math.Max(frame.XMin - ink.XMin, ink.XMax - frame.XMax), Math.Max(frame.YMin - ink.YMin, ink.YMax - frame.YMax));

    static string PanelOf(Node node) => node.FindAbove<AbstractUiPanel>()?.GetType().Name ?? PathOf(node).Split('/')[0];

    static string PathOf(Node node)
    {
        node = node.FindAbove<Glyphora>()?.Node ?? node;
        var names = new List<string>();
        for (var part = node; part is not null && names.Count < 4 && part.GetComponent<AbstractUiPanel>() is null; part = part.Parent) names.Insert(0, part.Name);
        return string.Join('/', names);
    }

    [GeneratedRegex(@"\d")]
    private static partial Regex Digit { get; }
}

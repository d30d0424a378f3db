/*
 * Finds the templates of the game and of the test assemblies by reflection and shows them one at a
 * time. Run lists their names, saves a picture or opens a window; Read goes through pages and
 * languages and reports what Eye finds. These paths start a GameHost, then set the language with
 * Speak, and only then call Open, which creates the content and puts it on a canvas. Pages is the
 * shared, sorted list: pages are passed about as indices into it, and index 0 is expected to be
 * the list.
 */
using System.Reflection;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.LocalServices;
using Zarnock.Player;

namespace Zarnock.Gallery;

sealed class Options
{
    /// <summary>
    /// Run takes null as "List", while Read takes it as all the pages it can read.
    /// </summary>
    public string? Name { get; set; }
    /// <summary>
    /// Run opens a window when this is null and otherwise saves the picture here; Read passes it to
    /// Eye.Write along with the findings.
    /// </summary>
    public string? Out { get; set; }
    /// <summary>
    /// Used for pictures and for reading; the window has a fixed size of its own.
    /// </summary>
    public Vector2Int Size { get; set; } = new(1080, 2332);

    /// <summary>Without one, all are read, and anything else is in English.</summary>
    public SystemLanguage? Language { get; set; }
    public bool ListsNames { get; set; }
}

/// <summary>Shows every template by itself: in a window with a list to choose from, or as a picture.</summary>
static class Gallery
{
    /// <summary>Long enough for a screen to have moved in, and for all of it to stand still.</summary>
    const int FramesToArrive = 90, FramesBeforePicture = 180;

    /// <summary>The list of the others, then the kit, then by name.</summary>
    public static List<(string Name, ITemplate Template)> Pages { get; } = FindPages();

    /// <summary>
    /// Gives the exit code: 0 when done, 1 for an unknown name or a PlatformException, whose
    /// message goes to the error output. Other exceptions pass through to the caller.
    /// </summary>
    public static int Run(Options options)
    {
        if (options.ListsNames)
        {
            foreach (var (name, _) in Pages) Console.WriteLine(name);
            return 0;
        }
        var page = Find(options.Name ?? "List");
        if (page < 0)
        {
            Console.Error.WriteLine($"There is no template \"{options.Name}\". There are: {string.Join(", ", Pages.Select(p => p.Name))}.");
            return 1;
        }
        try
        {
            if (options.Out is null) ShowWindow(page, options.Language);
            else SavePicture(page, options);
            return 0;
        }
        catch (PlatformException e)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    /// <summary>
    /// The GPU is opened before the host and, as using declarations end in reverse, outlives it.
    /// The frames are stepped first so that the page has settled, then one is drawn and read back.
    /// </summary>
    static void SavePicture(int page, Options options)
    {
        var size = options.Size;
        using var gpu = Gpu.OpenOffscreen(size.X, size.Y);
        using var host = new GameHost();
        host.Start([.. Halvane.HalvaneStart.Hooks, .. Halvane.GlyphoraStart.Hooks]);
        Speak(options.Language);
        Open(new Scene("Gallery"), page);
        for (var i = 0; i < FramesBeforePicture; i++) host.Step();
        FrameRenderer.Draw(static () => { });
        Picture.OfScreen().Save(options.Out!);
        Console.WriteLine($"{options.Out}: {Pages[page].Name}, {size.X} x {size.Y}, {Canvases.DrawCount} draws");
    }

    /// <summary>Reads every template by itself, and tells what can't be read.</summary>
    public static int Read(Options options)
    {
        // One of them is the whole game, which is read as it is played, and some are for testers.
        var pages = options.Name is null
            ? Pages.FindAll(static page => page.Template is not (CoreLoaderTemplate or LogsWindowTemplate) && page.Template.GetType() is var type
                && GameTypes.Rooms.Contains(type.Assembly) && !type.Namespace!.StartsWith("Zarnock.Game.DebugTools", StringComparison.Ordinal))
            : [Pages[Find(options.Name)]];
        var isClean = true;
        using var gpu = Gpu.OpenOffscreen(options.Size.X, options.Size.Y);
        using var host = new GameHost();
        ((HeadlessPlatform)host.Platform).DrawsFrames = false;
        host.Start([.. Halvane.HalvaneStart.Hooks, .. Halvane.GlyphoraStart.Hooks]);
        var scene = new Scene("Gallery");
        // A given language is the only one read; otherwise each name in Terms.Languages has to be
        // a SystemLanguage too, or Enum.Parse throws.
        foreach (var language in options.Language is { } only ? [only] : Terms.Languages.Select(Enum.Parse<SystemLanguage>))
        {
            Speak(language);
            var where = $"{language} {options.Size.X}x{options.Size.Y}";
            foreach (var page in pages)
            {
                Open(scene, Pages.IndexOf(page));
                for (var i = 0; i < FramesToArrive; i++) host.Step();
                var stumbles = Eye.Look(isUntold: true);
                // Once false it stays false, so a single stumble on any page makes the exit code
                // 1.
                isClean &= stumbles.Count == 0;
                foreach (var stumble in stumbles) Console.WriteLine($"{where}, {page.Name}: {stumble}");
                if (options.Out is not null) Eye.Write(stumbles, options.Out, $"{where.Replace(' ', '-')}-{page.Name}", where);
                // Walks a copy, so that destroying roots can't disturb the loop. The step after it
                // gives the host a turn before the next page opens.
                foreach (var root in scene.Roots.ToArray()) root.Destroy();
                host.Step();
            }
        }
        return isClean ? 0 : 1;
    }

    static void ShowWindow(int page, SystemLanguage? language)
    {
        Log.Written += Log.ToConsole;
        using var platform = new DesktopPlatform("Gallery", new Vector2Int(1080, 2332));
        using var host = new GameHost(platform: platform);
        host.Start([.. Halvane.HalvaneStart.Hooks, .. Halvane.GlyphoraStart.Hooks]);
        Speak(language);
        var scene = new Scene("Gallery");
        var wasEditing = false;
        Show(page);
        host.Loop.Ticks.Add(() =>
        {
            // In a field these keys are the field's, also the one that leaves it.
            (var isTaken, wasEditing) = (wasEditing, Halvane.GlyphoraEditable.ActiveEditor is not null);
            // The right side of the assignment is read first, so isTaken is the state of the tick
            // before. An Escape that has just ended editing is thus still skipped, even if
            // ActiveEditor is null by now.
            if (isTaken) return;
            var input = InputState.Current;
            // Both keys at once cancel out to 0.
            var step = (input.WentDown(Key.PageDown) ? 1 : 0) - (input.WentDown(Key.PageUp) ? 1 : 0);
            // Adding the count keeps the sum from going negative: with 40 pages, one step back
            // from 0 gives (0 - 1 + 40) % 40 = 39.
            if (step != 0) Show((page + step + Pages.Count) % Pages.Count);
            else if (!input.WentDown(Key.Escape)) return;
            else if (page == 0) host.Quit();
            else Show(0);
        });
        host.Run();

        // Also moves the captured page index, which the key handler above counts from. A new list
        // is made each time it is shown, so its Chosen event has to be attached anew.
        void Show(int next)
        {
            page = next;
            foreach (var root in scene.Roots.ToArray()) root.Destroy();
            if (Open(scene, page) is TemplateList list) list.Chosen += name => Show(Find(name));
            platform.Window.Title = $"Gallery: {Pages[page].Name}";
        }
    }

    /// <summary>Before any text is asked for, and also when the services choose anew.</summary>
    static void Speak(SystemLanguage? language) => Terms.CurrentLanguage = (Device.Current.Language = language ?? SystemLanguage.English).ToString();

    /// <summary>
    /// Panels with sample data go through three steps in order: Initialize, into the scene, then
    /// ShowPanel without its entrance. Anything else, or a panel for which Samples has nothing, is
    /// only placed on the canvas.
    /// </summary>
    static Component Open(Scene scene, int page)
    {
        var content = Create(Pages[page].Template);
        var (panel, data) = (content as AbstractUiPanel, content is AbstractUiPanel shown ? Samples.Of(shown) : null);
        if (data is not null) panel!.Initialize(data);
        scene.Add(new Node("Canvas") { new Canvas(), new CanvasRaycaster(), Kit.Box(UiRect.Fill(), Kit.Paper), content.Node });
        if (data is not null) panel!.ShowPanel(showInstant: true);
        return content;
    }

    /// <summary>With its services where the gallery has them.</summary>
    static Component Create(ITemplate template)
    {
        // Runs for the first page only, since the started context serves the later ones. The
        // folder, the web handler and the installers must be set before Start, which builds the
        // container from them.
        if (!ProjectContext.IsStarted)
        {
            // Whatever is played here, the player's own files stay as they are.
            Folders.Root = Path.Combine(Path.GetTempPath(), "zarnock-gallery");
            // The language of an earlier picture would be the player's choice.
            Preferences.Delete(Terms.SavedLanguageKey);
            WebCall.Handler = new LocalServer();
            ProjectContext.Installing += context => context.Installers.Add(new LocalServicesInstaller());
            ProjectContext.Installing += GameStart.AddInstallers;
            var container = ProjectContext.Start().Container;
            foreach (var model in container.ResolveAll<DataModel>()) model.Loaded.Value = true;
            // A player who knows the game: the first levels leave much out.
            container.Resolve<EndlessStorageModel>().Data.CurrentLevelIndex.Value = 23;
        }
        try
        {
            // A template whose services can't be bound is logged and created without the
            // container, so one missing binding doesn't keep the page from opening.
            return ProjectContext.Instance.Container.Instantiate(template, new Node());
        }
        catch (BindingException e)
        {
            Log.Warning(e.Message);
            return template.Create();
        }
    }

    /// <summary>
    /// Ignores case and gives the first match, or -1 when there is none.
    /// </summary>
    static int Find(string name) => Pages.FindIndex(p => p.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    static List<(string, ITemplate)> FindPages()
    {
        var pages = new List<(string Name, ITemplate)>();
        // Makes an instance of each concrete, non-generic template with a parameterless
        // constructor, public or not. Templates nested in types of the gallery's own assembly,
        // such as the dropdown's list in the editor page, are parts and stay out; a top-level type
        // has no declaring type and so passes.
        foreach (var assembly in (Assembly[])[.. GameTypes.Rooms, typeof(Gallery).Assembly, typeof(Testing.GraphicsTemplate).Assembly])
            foreach (var type in assembly.GetTypes())
                if (type is { IsAbstract: false, ContainsGenericParameters: false } && type.IsAssignableTo(typeof(ITemplate)) && HasPlainConstructor(type)
                    && type.DeclaringType?.Assembly != typeof(Gallery).Assembly)
                    pages.Add((NameOf(type), (ITemplate)Activator.CreateInstance(type, nonPublic: true)!));
        // The list must come first, because Escape in the window goes to index 0 and quits from
        // there.
        return [.. pages.OrderBy(p => p.Name switch { "List" => 0, "Kit" => 1, _ => 2 }).ThenBy(p => p.Name, StringComparer.Ordinal)];

        static bool HasPlainConstructor(Type type) =>
            type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) is not null;

        static string NameOf(Type type) => type.Name.EndsWith("Template", StringComparison.Ordinal) ? type.Name[..^"Template".Length] : type.Name;
    }
}

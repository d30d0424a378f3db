using System.Numerics;
using Zarnock.Engine.Drawing.OpenGL;
using Zarnock.Engine.Platform;

namespace Zarnock.Engine.Drawing;

/// <summary>
/// The graphics card: runs command lists, takes texels and gives them back. Main thread only.
/// Without a window a recording one stands in, so that everything above can run and be tested anywhere.
/// </summary>
public abstract class Gpu : IDisposable
{
    static Gpu? s_current;

    public static Gpu Current
    {
        get => s_current ??= new RecordingGpu();
        set => s_current = value;
    }

    /// <summary>
    /// Draws real pictures without a window, as the current device until it is disposed. There is one for the process:
    /// whoever asks while another thread has it waits for its turn.
    /// </summary>
    /// <exception cref="PlatformException">The machine has no usable driver.</exception>
    public static Gpu OpenOffscreen(int width = 1080, int height = 2332) => OffscreenGpu.Open(new Vector2Int(width, height));

    /// <summary>What the driver calls itself.</summary>
    public abstract string DeviceName { get; }

    public abstract GpuLimits Limits { get; }

    /// <summary>Grows each time the context was lost and everything on the card with it.</summary>
    public int Epoch { get; protected set; } = 1;

    /// <summary>Raised after a lost context is back. What has a copy in memory is there again; owners of the rest draw it anew.</summary>
    public event Action? Restored;

    /// <summary>The size of the window's picture in pixels.</summary>
    public abstract Vector2Int ScreenSize { get; }

    /// <summary>How often something was drawn since the last picture was shown.</summary>
    public int DrawCount { get; private set; }

    /// <summary>Until the picture is shown, lists change only these of its pixels; the others stay as they were last drawn.</summary>
    internal Rect? Limit { get; set; }

    public abstract bool Supports(TextureFormat format, FormatUses uses);

    /// <summary>Runs a list at once. It starts on the window's whole picture; global values that it sets stay set.</summary>
    public void Execute(CommandList commands)
    {
        BeginList();
        try
        {
            foreach (ref readonly var command in commands.Commands) Run(commands, command);
        }
        finally
        {
            EndList();
        }
    }

    /// <summary>Waits for the card and copies texels, lowest row first.</summary>
    public abstract void Read(Texture texture, TextureRegion region, Span<byte> texels);

    /// <summary>Copies texels without waiting.</summary>
    public abstract Readback RequestRead(Texture texture, TextureRegion region);

    /// <summary>Copies the window's picture as RGBA, lowest row first, before it is presented.</summary>
    public abstract void ReadScreen(Span<byte> texels);

    public abstract GpuFence CreateFence();

    /// <summary>Sends off what is waiting, without waiting for it.</summary>
    public abstract void Flush();

    /// <summary>Shows what was drawn into the window.</summary>
    public void Present()
    {
        DrawCount = 0;
        ShowScreen();
        Limit = null;
    }

    /// <summary>Frees the textures that the last picture did not show and that can <see cref="Texture.Fill"/> themselves again.</summary>
    public virtual void ReleaseUnseen() { }

    /// <summary>Gives up the shaders that the last picture didn't need, and the driver's compiler. They are compiled again when they are drawn with.</summary>
    public virtual void ReleaseUnusedShaders() { }

    /// <summary>Makes the smaller mip levels from the largest.</summary>
    public abstract void GenerateMips(Texture texture);

    /// <summary>Compiles a shader in each of its variants' keywords and returns what is wrong with it, or null.</summary>
    public virtual string? Check(Shader shader) => null;

    /// <summary>The texture behind a driver's name, or null.</summary>
    public abstract Texture? FindTexture(nint nativeHandle);

    public abstract void Dispose();

    protected internal abstract bool Holds(Texture texture);
    protected internal abstract nint HandleOf(Texture texture);
    protected internal abstract bool TryCreate(Texture texture);
    protected internal abstract void Write(Texture texture, TextureRegion region, ReadOnlySpan<byte> texels, int rowBytes);

    private protected abstract void ShowScreen();
    private protected abstract void BeginList();
    private protected abstract void EndList();
    private protected abstract void SetTarget(RenderTarget? target, int layer, int mip, bool discard);
    private protected abstract void Clear(Vector4 color, ClearFlags flags, float depth, int stencil);
    private protected abstract void SetViewport(Rect pixels);
    private protected abstract void SetScissor(Rect? pixels);
    private protected abstract void SetViewProjection(in Matrix4x4 view, in Matrix4x4 projection);
    private protected abstract void Draw(Mesh mesh, in Matrix4x4 objectToWorld, Material material, SubMesh subMesh, int pass, PropertyBlock? properties);

    private protected void RaiseRestored() => Restored?.Invoke();

    void Run(CommandList list, in Command command)
    {
        var box = command.Vector;
        switch (command.Kind)
        {
            case CommandKind.SetTarget:
                if (command.Object is not null) Texture.Changes++;
                SetTarget((RenderTarget?)command.Object, command.A, command.B, command.C != 0);
                break;
            case CommandKind.Clear: Clear(box, (ClearFlags)command.A, BitConverter.Int32BitsToSingle(command.B), command.C); break;
            case CommandKind.SetViewport: SetViewport(new Rect(box.X, box.Y, box.Z, box.W)); break;
            case CommandKind.SetScissor: SetScissor(command.A == 0 ? null : new Rect(box.X, box.Y, box.Z, box.W)); break;
            case CommandKind.SetViewProjection: SetViewProjection(list.Matrix(command.A), list.Matrix(command.B)); break;
            case CommandKind.SetGlobal: Shader.Globals.CopyValue(command.A, list.Block(command.B)!); break;
            case CommandKind.Invoke: ((Action<int, nint>)command.Object!)(command.A, command.Data); break;
            case CommandKind.IncrementUpdateCount: ((Texture)command.Object!).IncrementUpdateCount(); break;
            case CommandKind.Draw: Draw(list, command); break;
        }
    }

    void Draw(CommandList list, in Command command)
    {
        var (mesh, material) = ((Mesh)command.Object!, command.Material!);
        if (command.B >= mesh.SubMeshCount) return;
        var subMesh = mesh.SubMeshes[command.B];
        if (subMesh.IndexCount == 0) return;
        var (first, end) = command.C == CommandList.AllPasses ? (0, material.PassCount) : (command.C, command.C + 1);
        for (var pass = first; pass < end; pass++, DrawCount++)
            Draw(mesh, list.Matrix(command.A), material, subMesh, pass, list.Block(command.D));
    }
}

/*
 * Shows a live capture of one node, blurred, in the CanvasImage of another. Blur creates the
 * capture when it starts, and the capture calls Present, which runs the smear shader twice and
 * hands the result to the image. The same radius sets both the shader's reach and the margin added
 * around the captured area.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class CapturesPage : UiComponent;

/// <summary>A card as it is, the same card through a blur, and a pane that blurs what lies behind it.</summary>
sealed class CapturesTemplate : Template<CapturesPage>
{
    protected override Node Build(CapturesPage page)
    {
        // Made ahead of the tree because each is both a child in it and the source of a Blur. The
        // pane draws nothing itself and only marks an area.
        var (card, pane) = (Card(y: 0), new Node("Pane", rect: UiRect.Box(500, 560, y: -600)));
        return new("Captures", rect: UiRect.Fill())
        {
            page,
            Card(y: 600),
            card,
            new Node("Blurred card", rect: UiRect.Fill()) { new CanvasImage(), new Blur(card, behind: false) },
            Card(y: -600),
            pane,
            new Node("Blurred backdrop", rect: UiRect.Fill()) { new CanvasImage { Color = Color.Hex("DDEEFF") }, new Blur(pane, behind: true) },
        };
    }

    static Node Card(float y) => new("Card", rect: UiRect.Box(860, 400, y: y))
    {
        new Shape { Color = Color.Hex("22304A"), Corners = 48 },
        new Node("Text", rect: UiRect.Fill(50, 50, 50, 50))
        {
            new Glyphora { Text = "A picture of a card, taken anew in each frame", FontSize = 72, Font = Kit.Font(FontWeight.Bold), Color = Color.White },
        },
    };

    /// <summary>Smears a capture across, and then up and down.</summary>
    sealed class Blur(Node source, bool behind) : UiComponent
    {
        const float Radius = 12;

        /// <summary>
        /// Takes 17 samples along _Reach, from one full reach before the point to one after. The
        /// weights rise from 1 to 9 and fall again, 81 in sum, so dividing by 81 keeps the
        /// brightness.
        /// </summary>
        const string Smear = """
            #pragma shader Gallery/Smear
            #pragma include Draw.glsl
            #pragma vertex
            layout(location = 0) in vec3 position;
            uniform vec4 _ImageOutputBounds;
            out vec2 v_point;
            void main()
            {
                gl_Position = _ObjectToClip * vec4(position, 1.0);
                v_point = _ImageOutputBounds.xy + position.xy * _ImageOutputBounds.zw;
            }
            #pragma fragment
            uniform sampler2D _ImageSource;
            uniform mat4 _ImagePlaneToUv;
            uniform vec4 _Reach;
            in vec2 v_point;
            out vec4 result;
            void main()
            {
                result = vec4(0.0);
                for (float i = -8.0; i <= 8.0; i++)
                    result += texture(_ImageSource, (_ImagePlaneToUv * vec4(v_point + _Reach.xy * i / 8.0, 0.0, 1.0)).xy) * (9.0 - abs(i)) / 81.0;
            }
            """;

        readonly Material material = new(ShaderLibrary.Parse("Smear.glsl", Smear));
        readonly PropertyBlock properties = new();
        readonly ImageRenderContext passes = new();
        CanvasGroupCapture? capture;

        /// <summary>
        /// Needs a CanvasImage on the same node as the Blur.
        /// </summary>
        CanvasImage Presenter => Node.GetComponent<CanvasImage>()!;

        /// <summary>
        /// A blurred card spills over its edges, so its output is grown by the radius; a backdrop
        /// stays within the pane. The callbacks read the capture field, which is set only when the
        /// constructor has returned.
        /// </summary>
        protected override void OnStart() =>
            capture = new(source.Rect!, Presenter, () => behind ? source.Rect!.Rect : Grown(capture!.SourceBounds), Present, requiredInput: Grown, beforeSource: behind);

        protected override void OnDestroyed()
        {
            capture?.Dispose();
            passes.Dispose();
        }

        static Rect Grown(Rect rect) => ImageBounds.Expand(rect, new(Radius));

        void Present()
        {
            var image = capture!.IsReady ? capture.Frame : default;
            passes.Begin();
            // The second pass smears the first one's result, so two passes of 17 samples spread
            // over a square that would take 289 in one. Until the capture is ready no pass is
            // drawn, and the empty image is presented.
            foreach (var reach in capture.IsReady ? (Vector4[])[Radius * Vector4.UnitX, Radius * Vector4.UnitY] : [])
            {
                properties.SetVector(Shader.Id("_Reach"), reach);
                image = passes.Draw(image, capture.Layout, material, properties);
            }
            passes.Execute();
            // Read from left to right: from the root canvas to the world, then into this node's
            // own space.
            var planeToLocal = Presenter.Canvas!.RootCanvas.Node.LocalToWorld * ImageBounds.Inverse(Node.LocalToWorld);
            Presenter.Present(image, planeToLocal, ImageBounds.Transform(capture.LocalToPlane, capture.OutputRect));
        }
    }
}

using System;
using System.Diagnostics;
using System.Linq;
using System.Numerics;
using Raylib_cs;
using Zorva.Desktop;
using Zorva.Engine;
using Zorva.Tests;
using Camera = Zorva.Engine.Camera;
using Color = Zorva.Engine.Color;
using Material = Zorva.Engine.Material;
using Mesh = Zorva.Engine.Mesh;
using Shader = Zorva.Engine.Shader;

/// <summary>
/// Renders 300 moving objects with 10 materials above a ground that fills the window, once with the game's renderer, including
/// shadows, and once with a minimal Raylib loop without shadows. The game must reach half the frame rate of the minimal loop.
/// </summary>
internal static class DrawingRace
{
    private const int Objects = 300, Materials = 10;
    private const double Seconds = 4;

    private static readonly Vector3 s_toSun = Vector3.Normalize(new Vector3(-0.22f, 0.74f, -0.63f));
    private static readonly Vector3 s_camera = new(19, 34, -19.2f);
    private static readonly Mesh s_ball = Build(mesh => Shapes.Sphere(mesh, 10, 0.4f));
    private static readonly Mesh s_ground = Build(mesh => Shapes.Plane(mesh, 80, 80));

    /// <summary>Runs both renderers alternately on a virtual display.</summary>
    public static void Run()
    {
        using var display = new VirtualDisplay();
        double[] game = new double[3], bare = new double[3];
        for (int round = 0; round < game.Length; round++)
        {
            bare[round] = Measure(display, "drawing-bare");
            game[round] = Measure(display, "drawing-game");
        }
        Console.WriteLine($"{Objects} objects, {(Objects * s_ball.Triangles.Length + s_ground.Triangles.Length) / 3} triangles");
        Console.WriteLine($"game: {Middle(game):0} frames per second; minimal loop: {Middle(bare):0}; ratio: {Middle(game) / Middle(bare):0.00}");
    }

    public static void RunGame()
    {
        var options = new EngineOptions();
        using var loop = new EngineLoop(new Window("Game", options.WindowSize), options);
        Time.TargetFrameRate = int.MaxValue;

        Camera camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        (camera.FieldOfView, camera.Near, camera.Far) = (16, 10, 90);
        camera.Transform.Position = s_camera;
        camera.Transform.LookAt(Vector3.Zero, Vector3.UnitY);
        new SceneObject("Sun").Add<Light>().Transform.LookAt(-s_toSun, Vector3.UnitY);

        Shader shader = Resources.Load<Shader>("Shader/Lit.shader")!;
        Material[] materials = [.. Enumerable.Range(0, Materials).Select(i => new Material(shader) { Color = Colour(i) })];
        Show(s_ground, materials[0]);
        for (int i = 0; i < Objects; i++) Show(s_ball, materials[i % Materials]).Add<Mover>().Number = i;
        loop.Modules.Add(new Counter());
        loop.Run();
    }

    public static unsafe void RunBare()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetConfigFlags(ConfigFlags.Msaa4xHint);
        Raylib.InitWindow((int)EngineOptions.DesignSize.X, (int)EngineOptions.DesignSize.Y, "Bare");
        Raylib_cs.Shader shader = Raylib.LoadShaderFromMemory(
            """
            #version 330
            in vec3 vertexPosition; in vec3 vertexNormal; in vec2 vertexTexCoord; in vec4 vertexColor;
            uniform mat4 mvp; uniform mat4 matNormal;
            out vec2 uv; out vec4 colour; out vec3 light;
            void main()
            {
                vec3 normal = normalize(mat3(matNormal) * vertexNormal);
                uv = vertexTexCoord;
                colour = vertexColor;
                light = 0.85 * mix(vec3(0.42, 0.36, 0.34), vec3(0.56, 0.58, 0.72), normal.y * 0.5 + 0.5)
                    + 0.78 * vec3(1, 0.86, 0.66) * max(0.0, dot(normal, normalize(vec3(-0.22, 0.74, 0.63))));
                gl_Position = mvp * vec4(vertexPosition, 1);
            }
            """,
            """
            #version 330
            in vec2 uv; in vec4 colour; in vec3 light;
            uniform sampler2D texture0; uniform vec4 colDiffuse;
            out vec4 shown;
            void main() { shown = texture(texture0, uv) * colDiffuse * colour * vec4(light, 1); }
            """);
        var materials = new Raylib_cs.Material[Materials];
        for (int i = 0; i < Materials; i++)
        {
            materials[i] = Raylib.LoadMaterialDefault();
            materials[i].Shader = shader;
            Color colour = Colour(i);
            materials[i].Maps[(int)MaterialMapIndex.Albedo].Color = new Raylib_cs.Color(colour.R, colour.G, colour.B, 1f);
        }
        Raylib_cs.Mesh ball = Upload(s_ball), ground = Upload(s_ground);
        // Raylib uses a right-handed coordinate system, so z is negated.
        var camera = new Camera3D(Mirrored(s_camera), Vector3.Zero, Vector3.UnitY, 16, CameraProjection.Perspective);
        var counter = new Counter();
        while (!counter.Count())
        {
            Raylib.BeginDrawing();
            Raylib.ClearBackground(Raylib_cs.Color.Green);
            Raylib.BeginMode3D(camera);
            Raylib.DrawMesh(ground, materials[0], Matrix4x4.Identity);
            for (int i = 0; i < Objects; i++)
            {
                Matrix4x4 place = Matrix4x4.CreateTranslation(Mirrored(Place(i, Raylib.GetTime())));
                Raylib.DrawMesh(ball, materials[i % Materials], Matrix4x4.Transpose(place));
            }
            Raylib.EndMode3D();
            Raylib.EndDrawing();
        }
        Raylib.CloseWindow();
    }

    private static double Measure(VirtualDisplay display, string mode)
    {
        using Process run = display.Start(Environment.ProcessPath!, mode);
        run.ErrorDataReceived += (_, line) => Console.Error.WriteLine(line.Data);
        run.BeginErrorReadLine();
        string output = run.StandardOutput.ReadToEnd();
        return double.Parse(output.Trim().Split('\n')[^1]);
    }

    private static double Middle(double[] values) => values.Order().ElementAt(values.Length / 2);

    private static Color Colour(int material) => new(0.3f + 0.07f * material, 0.9f - 0.07f * material, 0.5f);

    private static Vector3 Place(int number, double time) =>
        new((number % 20 - 10) * 1.1f + 0.3f * MathF.Sin((float)time + number), 0, (number / 20 - 7) * 1.1f);

    private static Vector3 Mirrored(Vector3 v) => v with { Z = -v.Z };

    private static Mesh Build(Action<MeshBuilder> shape)
    {
        var builder = new MeshBuilder();
        shape(builder);
        return builder.ToMesh();
    }

    private static SceneObject Show(Mesh mesh, Material material)
    {
        var shown = new SceneObject("Object");
        MeshRenderer renderer = shown.Add<MeshRenderer>();
        renderer.Mesh = mesh;
        renderer.SharedMaterial = material;
        return shown;
    }

    private static unsafe Raylib_cs.Mesh Upload(Mesh mesh)
    {
        var upload = new Raylib_cs.Mesh(mesh.Triangles.Length, mesh.Triangles.Length / 3);
        upload.AllocVertices();
        upload.AllocNormals();
        upload.AllocTexCoords();
        upload.AllocColors();
        for (int i = 0; i < mesh.Triangles.Length; i++)
        {
            // Reverses the winding order, since Raylib's front faces are counterclockwise.
            MeshCorner corner = mesh.Corner(i / 3 * 3 + 2 - i % 3);
            upload.VerticesAs<Vector3>()[i] = Mirrored(corner.Position);
            upload.NormalsAs<Vector3>()[i] = Mirrored(corner.Normal);
            upload.TexCoordsAs<Vector2>()[i] = corner.Uv;
            upload.ColorsAs<Raylib_cs.Color>()[i] = Raylib_cs.Color.White;
        }
        Raylib.UploadMesh(ref upload, false);
        return upload;
    }

    private sealed class Mover : Behaviour
    {
        public int Number;

        protected override void OnUpdate() => Transform.LocalPosition = Place(Number, Time.Now);
    }

    /// <summary>Measures the frame rate. Skips the first second, in which code is compiled.</summary>
    private sealed class Counter : IFrameModule
    {
        private readonly long _start = Stopwatch.GetTimestamp();
        private int _frames;
        private double _from;

        public ModulePhase Phase => ModulePhase.Gui;

        public void Run(float delta)
        {
            if (Count()) EngineLoop.Current!.Quit();
        }

        public bool Count()
        {
            double now = Stopwatch.GetElapsedTime(_start).TotalSeconds;
            if (now < 1) return false;
            if (_frames++ == 0) _from = now;
            if (now < 1 + Seconds) return false;
            Console.WriteLine((_frames - 1) / (now - _from));
            return true;
        }
    }
}

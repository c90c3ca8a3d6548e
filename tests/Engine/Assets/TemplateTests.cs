/*
 * Checks how content files become scene objects, data assets and log messages. The tests write
 * files into a ContentFolder, load them through Resources or Scene, and compare the objects or the
 * LogLines with what the text says. Probe and ProbeData give the reader a field of many kinds to
 * fill, and the Crate text with s_files is the shared example for the template tests.
 */
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>
/// The Crate text sets these fields by their exact names, so renaming one here means renaming it
/// there too. The class is named in the file with its namespace, as Zorva.Tests.Probe.
/// </summary>
public sealed class Probe : Component
{
    public string text = "";
    public bool flag;
    public int[] numbers = [];
    public Keep choice;
    public Color colour;
    public Curve? curve;
    public SceneObject? target;
    public Probe? other;
    public Material? material;
}

/// <summary>
/// Named by the first line of an asset file; the nested records show that lists of objects and
/// their defaults are handled.
/// </summary>
public sealed class ProbeData : DataAsset
{
    public List<Record> records = [];
    public byte[] map = [];

    public sealed class Record
    {
        public int id;
        /// <summary>
        /// The default isn't zero, so that a record which leaves out its place can be told from one
        /// that was filled with zeros.
        /// </summary>
        public Vector3 place = new(1, 1, 1);
    }
}

public class TemplateTests
{
    /// <summary>
    /// The references cover a sibling object (target Body), a component found through the name of
    /// its own object (other Lid), and a material written with and without its extension.
    /// </summary>
    private const string Crate = """
        # Breaks after two hits.
        tag Crate
        object Body
          at 0 0.5 0
          turn 0 90 0
          scale 2
          MeshRenderer
            SharedMaterials Art/Wood.mat, Art/Wood
            Mesh
              box 1 1 1 colour wood
        object Lid
          active no
          Zorva.Tests.Probe
            text Open me, 打开
            flag yes
            numbers 1, 2, 3
            choice Local
            colour wood
            curve 0 0, 0.5 1, 1 0
            target Body
            other Lid
            material Art/Wood.mat
        """;

    /// <summary>
    /// The prefab depends on the other two files: the material and the box look up the colour wood,
    /// and the renderer looks up the material.
    /// </summary>
    private static readonly (string, string)[] s_files =
    [
        ("Art/Game.colours", "wood B07A45\nwood.top C8935A"),
        ("Art/Wood.mat", "_Color wood"),
        ("Prefab/Crate.prefab", Crate),
    ];

    [Fact]
    public void A_template_has_the_objects_and_components_that_its_file_describes()
    {
        using ContentFolder content = new(s_files);
        SceneObject crate = Resources.Load<SceneObject>("Prefab/Crate.prefab")!;
        // The name comes from the file name, since the text sets only a tag for the root. A loaded
        // template isn't part of the scene.
        Assert.Equal(("Crate", "Crate", false), (crate.Name, crate.Tag, crate.InScene));
        Transform body = crate.Child("Body")!.Transform;
        // A single number after scale applies to all three axes, so 2 becomes (2, 2, 2).
        Assert.Equal((new Vector3(0, 0.5f, 0), new Vector3(0, 90, 0), new Vector3(2)), (body.LocalPosition, body.LocalEuler, body.LocalScale));
        Material wood = Resources.Load<Material>("Art/Wood")!;
        // Both spellings of the path must give the one cached material that the load without an
        // extension returns.
        Assert.Equal([wood, wood], body.Owner.Get<MeshRenderer>()!.SharedMaterials);
        Assert.Equal(Color.Parse("B07A45"), wood.Color);

        SceneObject lid = crate.Child("Lid")!;
        Probe probe = lid.Get<Probe>()!;
        Assert.False(lid.Active);
        Assert.Equal(("Open me, 打开", true, Keep.Local, Color.Parse("B07A45")), (probe.text, probe.flag, probe.choice, probe.colour));
        Assert.Equal([1, 2, 3], probe.numbers);
        // The curve rises from 0 at 0 to 1 at 0.5, so halfway up, at 0.25, it gives 0.5.
        Assert.Equal(0.5f, probe.curve!.At(0.25f));
        Assert.Same(body.Owner, probe.target);
        Assert.Same(probe, probe.other);
        Assert.Same(wood, probe.material);
    }

    [Fact]
    public void A_template_can_include_other_templates_and_modify_them()
    {
        using ContentFolder content = new([.. s_files, ("Prefab/Pile.prefab", """
            object Second
              from Prefab/Crate.prefab
              at 0 1 0
              tag Top
            """)]);
        // The lines after "from" change the included copy: its tag becomes Top in place of Crate.
        SceneObject pile = Resources.Load<SceneObject>("Prefab/Pile.prefab")!, copy = pile.Child("Second")!;
        Assert.Equal("Top", copy.Tag);
        // References inside the copy must lead to the copy's own Body. If they still pointed into
        // the crate template, changing one pile would affect the wrong object.
        Assert.Same(copy.Child("Body"), copy.Child("Lid")!.Get<Probe>()!.target);
        // Meshes, unlike objects, are shared between the template and its copies.
        Assert.Same(Resources.Load<SceneObject>("Prefab/Crate")!.Child("Body")!.Get<MeshRenderer>()!.Mesh, copy.Child("Body")!.Get<MeshRenderer>()!.Mesh);
    }

    [Fact]
    public void A_data_file_loads_as_an_object_of_the_class_that_it_names()
    {
        using ContentFolder content = new(("Config/a.asset", """
            Zorva.Tests.ProbeData
              map AQID
              records
                -
                  id 7
                  place 0 2 0
                -
                  id 8
            """));
        ProbeData data = Resources.Load<ProbeData>("Config/a.asset")!;
        Assert.Equal([1, 2, 3], data.map);
        // A lone "-" starts each record. The second one has no place line and keeps (1, 1, 1) from
        // the field initializer.
        Assert.Equal([(7, new Vector3(0, 2, 0)), (8, new Vector3(1, 1, 1))], data.records.Select(record => (record.id, record.place)));
    }

    [Theory]
    [InlineData("a.prefab", "tag x\nMeshRendrer", "a.prefab:2: unknown component \"MeshRendrer\": did you mean \"MeshRenderer\"?")]
    [InlineData("a.prefab", "Camera\n  FieldOfVeiw 3", "a.prefab:2: Camera has no field \"FieldOfVeiw\": did you mean \"FieldOfView\"?")]
    [InlineData("a.prefab", "Camera\n  FieldOfView wide", "a.prefab:2: FieldOfView must be a number, not \"wide\"")]
    [InlineData("a.prefab", "at 1 2", "a.prefab:1: at must be 3 numbers, not \"1 2\"")]
    [InlineData("a.prefab", "active maybe", "a.prefab:1: active must be yes or no, not \"maybe\"")]
    [InlineData("a.prefab", "\n# x\nobject", "a.prefab:3: an object needs a name")]
    [InlineData("a.prefab", "object A\n    tag x\n  tag y", "a.prefab:3: the indentation matches no line above")]
    [InlineData("a.prefab", "object A\n  from B.prefab", "a.prefab:2: SceneObject \"B.prefab\" not found: did you mean \"a.prefab\"?")]
    [InlineData("a.prefab", "object A\n  from a.prefab", "a.prefab: the file refers to itself")]
    [InlineData("a.prefab", "MeshRenderer\n  SharedMaterials A.mat", "a.prefab:2: Material \"A.mat\" not found")]
    [InlineData("a.prefab", "MeshRenderer\n  Mesh\n    blob 1", "a.prefab:3: unknown shape \"blob\"")]
    [InlineData("a.prefab", "MeshRenderer\n  Mesh\n    box 1 1", "a.prefab:3: \"box\" needs width, height and depth")]
    [InlineData("a.prefab", "MeshRenderer\n  Mesh\n    box 1 1 1 hight 3", "a.prefab:3: unknown option \"hight\"")]
    [InlineData("a.prefab", "MeshRenderer\n  Mesh\n    sphere 1 sides 100000", "a.prefab:3: \"sides\" must be from 1 to 360")]
    [InlineData("a.prefab", "MeshRenderer\n  Mesh\n    box 1 1 1 colour mud", "a.prefab:3: unknown colour \"mud\"")]
    [InlineData("a.mat", "_Colour FFFFFF", "a.mat:1: the shader has no property \"_Colour\"")]
    [InlineData("a.colours", "mud 1", "a.colours:1: invalid colour \"1\": write RRGGBB or RRGGBBAA")]
    [InlineData("a.asset", "Zorva.Tests.ProbeData\n  records\n    id 7", "a.asset:3: each item of a list must start with \"-\"")]
    [InlineData("a.asset", "Camera", "a.asset:1: unknown data class \"Camera\"")]
    public void An_error_in_a_content_file_is_reported_with_its_location(string name, string text, string message)
    {
        using ContentFolder content = new((name, text));
        using LogLines log = [];
        // A faulty file yields null and a log message instead of an exception.
        Assert.Null(Resources.Load<EngineObject>(name));
        Assert.Contains("Assets/Zorva/" + message, log);
    }

    [Fact]
    public void Each_error_in_a_scene_is_reported_once()
    {
        using ContentFolder content = new(("Scene/Arena.scene", "MeshRenderer\n  SharedMaterials Bad.mat"), ("Bad.mat", "queue first"));
        using LogLines log = [];
        // The material's own fault is logged first, then the scene line that needs it, with a hint
        // that the file does exist. Comparing the whole log makes a repeated message fail the
        // test.
        Scene.Load("Arena");
        Scene.Load("Attic");
        Assert.Equal([
            "Assets/Zorva/Bad.mat:1: queue must be an integer (Int32), not \"first\"",
            "Assets/Zorva/Scene/Arena.scene:2: Material \"Bad.mat\" not found: the file exists, but has errors",
            "There is no scene named \"Attic\"."], log);
    }
}

/*
 * Tests the tree of scene objects: searching, destroying, changing parents, copying templates and
 * loading scenes. Tree builds small hierarchies from paths, and Links is a component whose fields
 * refer to objects, components and records, so that a test can follow what happens to references.
 * Objects from NewTemplate stay out of scene searches until Copy or Scene.Load brings copies of
 * them into the scene. Links also notes in s_created what its reference pointed to when OnCreate
 * ran, which shows whether references were set before the hooks.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class SceneTests : IDisposable
{
    private readonly EngineLoop _loop = new(new NullBackend(), new EngineOptions());

    public void Dispose() => _loop.Dispose();

    private sealed class Links : Behaviour
    {
        /// <summary>
        /// The list is shared by all instances and isn't emptied automatically, so a test has to
        /// clear it just before the step it wants to observe.
        /// </summary>
        public static readonly List<string> s_created = [];

        public SceneObject? Object;
        public Component?[] Components = [];
        public List<SceneObject?> Others = [];
        public List<Record> Records = [];
        public int Number;

        /// <summary>
        /// A copy doesn't take over this field. The copying test sets it to 8 and finds 0 in the
        /// copy.
        /// </summary>
        [NotStored]
        public int Secret;

        protected internal override void OnCreate() => s_created.Add(Object?.Name ?? "nothing");

        public sealed class Record
        {
            public SceneObject? Object;
            /// <summary>
            /// Lets a record refer to itself, which tests that copying can handle a cycle.
            /// </summary>
            public Record? Same;
        }
    }

    /// <summary>Creates a tree of objects from paths such as "root/child". A "!" before the name hides the object.</summary>
    private static SceneObject Tree(params string[] paths)
    {
        SceneObject? root = null;
        foreach (string path in paths)
        {
            int slash = path.LastIndexOf('/');
            // For "root/on" the parent is the root itself. For "root/off/deep" the first name is
            // cut off and the root is asked for its child "off". The root must therefore come
            // first and each parent before its children, and later paths name a hidden object
            // without the "!".
            SceneObject? parent = slash < 0 ? null : slash == path.IndexOf('/') && path[..slash] == root!.Name ? root : root!.Child(path[(path.IndexOf('/') + 1)..slash]);
            string name = path[(slash + 1)..];
            SceneObject made = new(name.TrimStart('!'), parent) { Active = !name.StartsWith('!') };
            root ??= made;
        }
        return root!;
    }

    [Fact]
    public void Hidden_objects_are_found_only_by_searches_that_include_them()
    {
        SceneObject root = Tree("root", "root/!off", "root/off/deep", "root/on", "root/on/deep", "root/on/last");
        SceneObject hidden = root.Child("off/deep")!;
        SceneObject shown = root.Child("on/deep")!;
        Assert.Equal((hidden, shown), (root.FindDeep("deep", true), root.FindDeep("deep", false)));
        Assert.Equal((hidden, shown), (Scene.FindAny("deep"), Scene.Find("deep")));
        // A path may start below the root, but a hidden object on the way makes Find return null.
        Assert.Equal((null, shown), (Scene.Find("off/deep"), Scene.Find("on/deep")));
        // Child looks at direct children unless it is given a path, and names are case-sensitive.
        Assert.Equal((null, null), (root.Child("deep"), Scene.Find("Deep")));

        hidden.Tag = "Mark";
        shown.Tag = "Mark";
        Assert.Same(shown, Scene.FindTag("Mark"));
        shown.Name = "other";
        // Searches must follow a change of name, so the old name finds nothing. The hidden object
        // of that name still doesn't count.
        Assert.Equal((null, shown), (Scene.Find("deep"), Scene.Find("other")));
    }

    [Fact]
    public void Destroyed_objects_cannot_be_found_and_references_to_them_count_as_missing()
    {
        SceneObject root = Tree("Effect Root", "Effect Root/effect");
        SceneObject effect = root.Child("effect")!;
        Links links = effect.Add<Links>();
        root.Destroy();
        Assert.Null(Scene.FindAny("effect"));
        // Destroying the root also ends its children, their components and their transforms.
        Assert.False(root.Exists() || effect.Exists() || links.Exists() || effect.Transform.Exists());

        SceneObject again = new("Effect Root");
        Assert.Same(again, Scene.Find("Effect Root"));
        // A destroyed parent is treated like no parent at all.
        Assert.Null(new SceneObject("below nothing", root).Parent);
    }

    [Fact]
    public void A_component_can_be_destroyed_without_its_object()
    {
        SceneObject o = new("o");
        Links links = o.Add<Links>();
        links.Destroy();
        Assert.True(o.Exists());
        Assert.Equal((false, null), (links.Exists(), o.Get<Links>()));
    }

    [Fact]
    public void Components_can_be_found_by_type_or_by_type_name()
    {
        SceneObject root = Tree("root", "root/!off", "root/on");
        Links hidden = root.Child("off")!.Add<Links>();
        Component shown = root.Child("on")!.GetOrAdd(typeof(Links));
        Assert.Same(shown, shown.Owner.GetOrAdd<Links>());
        // The type name is given without its namespace or its enclosing class. The next line shows
        // that a base type matches too.
        Assert.Same(shown, shown.Owner.Get("Links"));
        Assert.Same(shown, shown.Owner.Get(typeof(Behaviour)));
        Assert.Equal([shown], root.Below<Links>());
        Assert.Equal([hidden, shown], root.Below<Links>(includeInactive: true));
        // The hidden object comes first in the tree, so including inactive ones changes the
        // result.
        Assert.Equal((shown, hidden), (root.First<Links>(), root.First<Links>(includeInactive: true)));
    }

    /// <summary>
    /// Keep.World retains the place and size in the world and the layer. The other two adopt the
    /// new parent's layer, and Keep.Nothing also resets the local position to zero.
    /// </summary>
    [Theory]
    [InlineData(Keep.World, 12, 3, 0)]
    [InlineData(Keep.Local, 2, 1, 5)]
    [InlineData(Keep.Nothing, 0, 1, 5)]
    public void An_object_can_keep_its_world_or_local_position_when_its_parent_changes(Keep keep, float localX, float scale, int layer)
    {
        SceneObject old = new("old") { Transform = { LocalPosition = new(10, 0, 0), LocalScale = new(3) } };
        SceneObject parent = new("parent") { Layer = 5 };
        // For Keep.World, the local position 2/3 is scaled by 3 and shifted by 10, which gives 12
        // in the world. The new parent is at the origin with scale 1, so the local values become
        // 12 and 3.
        SceneObject o = new("o", old) { Transform = { LocalPosition = new(2f / (keep == Keep.World ? 3 : 1), 0, 0) } };
        SceneObject child = new("child", o);
        o.Transform.SetParent(parent.Transform, keep);
        Assert.Equal((localX, scale, layer), (o.Transform.LocalPosition.X, o.Transform.LocalScale.X, o.Layer));
        // The layer of the child remains 0 even where the moved object takes on layer 5.
        Assert.Equal((parent, 0, 0), (o.Parent, child.Layer, old.Transform.Children.Count));
    }

    [Fact]
    public void An_object_is_hidden_while_its_parent_is_hidden()
    {
        SceneObject hidden = new("hidden") { Active = false };
        SceneObject o = Tree("o", "o/child");
        o.Transform.SetParent(hidden.Transform, Keep.Local);
        // Active is the object's own switch and stays true. ActiveInTree also depends on all its
        // parents.
        Assert.Equal((true, false, false), (o.Active, o.ActiveInTree, o.Child("child")!.ActiveInTree));
        o.Transform.SetParent(null, Keep.World);
        Assert.True(o.Child("child")!.ActiveInTree);
        // An object can't be moved below its own child, since that would close a loop in the tree.
        // The call changes nothing.
        o.Transform.SetParent(o.Child("child")!.Transform, Keep.World);
        Assert.Null(o.Parent);
    }

    [Fact]
    public void References_inside_a_copied_object_point_to_the_copy_and_other_references_stay_unchanged()
    {
        SceneObject outside = new("outside");
        SceneObject template = SceneObject.NewTemplate("role");
        SceneObject view = new("View", template) { Active = false, Layer = 3, Tag = "Mark", Transform = { LocalEuler = new(-90, 180, 0) } };
        Links links = template.Add<Links>();
        links.Object = view;
        links.Components = [view.Transform, links, null];
        links.Others = [outside, template];
        (links.Number, links.Secret, links.Enabled) = (7, 8, false);
        Links.s_created.Clear();
        Assert.Equal((null, null), (Scene.FindAny("View"), Scene.FindAny("role")));

        SceneObject copy = template.Copy(outside);

        Links copied = copy.Get<Links>()!;
        SceneObject copiedView = copy.Child("View")!;
        Assert.Same(copiedView, copied.Object);
        Assert.Equal([copiedView.Transform, copied, null], copied.Components);
        // The outside object isn't part of the copied tree, so the reference to it is kept, while
        // the one to the template becomes the copy.
        Assert.Equal([outside, copy], copied.Others);
        Assert.Equal((7, 0, false), (copied.Number, copied.Secret, copied.Enabled));
        // The angle of -90 is read back as 270.
        Assert.Equal((false, 3, "Mark", new Vector3(270, 180, 0)), (copiedView.Active, copiedView.Layer, copiedView.Tag, copiedView.Transform.LocalEuler));
        // OnCreate ran once, although the component is disabled, and the reference was already set
        // at that time. Otherwise the entry would be "nothing".
        Assert.Equal(["View"], Links.s_created);
        Assert.Same(copiedView, Scene.FindAny("View"));
    }

    [Fact]
    public void Each_copy_of_a_template_has_its_own_data_records()
    {
        SceneObject template = SceneObject.NewTemplate("role");
        Links.Record record = new() { Object = new SceneObject("View", template) };
        record.Same = record;
        template.Add<Links>().Records.Add(record);

        SceneObject copy = template.Copy();
        Links.Record copied = copy.Get<Links>()!.Records[0];
        Assert.NotSame(record, copied);
        // The cycle is preserved inside the copy. The new record points to itself, not to the
        // template's record.
        Assert.Same(copied, copied.Same);
        Assert.Same(copy.Child("View"), copied.Object);
        // A copy of an object in the scene shares the original's records. Only copies of templates get their own.
        Assert.Same(copied, copy.Copy().Get<Links>()!.Records[0]);
    }

    [Fact]
    public void A_new_scene_replaces_all_objects_except_those_that_are_kept_explicitly()
    {
        SceneObject content = SceneObject.NewTemplate("boot");
        SceneObject first = new("first", content);
        SceneObject second = new("second", content);
        first.Add<Links>().Object = second;
        second.Add<Links>();
        Tree("menu", "menu/panel", "menu/game");
        // The kept object is a child of "menu", so it must survive although its parent is removed.
        Scene.Keep(Scene.Find("menu/game")!);
        Links.s_created.Clear();

        // Loading an unknown scene leaves the present objects untouched.
        Scene.Load("nowhere");
        Assert.NotNull(Scene.Find("menu"));
        Scene.Load(content);

        Assert.Equal((null, null), (Scene.FindAny("menu"), Scene.FindAny("panel")));
        Assert.NotNull(Scene.Find("game"));
        // The first object refers to the second, which comes later in the content. The entry
        // "second" shows that all objects exist and are linked before the first OnCreate runs.
        Assert.Equal(["second", "nothing"], Links.s_created);
        Assert.Same(Scene.Find("second"), Scene.Find("first")!.Get<Links>()!.Object);
    }

    [Fact]
    public void Sibling_objects_can_be_reordered()
    {
        SceneObject root = Tree("root", "root/a", "root/b", "root/c");
        root.Child("c")!.Transform.SiblingIndex = 0;
        // An index beyond the end moves the object to the last place, so 99 becomes 2. The order
        // goes from a, b, c to c, a, b and then to c, b, a.
        root.Child("a")!.Transform.SiblingIndex = 99;
        Assert.Equal(["c", "b", "a"], root.Transform.Children.Select(child => child.Name));
        Assert.Equal(2, root.Child("a")!.Transform.SiblingIndex);
    }
}

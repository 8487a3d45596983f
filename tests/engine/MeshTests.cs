namespace Whale.Tests.Engine;

public class MeshTests
{
    /// <summary><see cref="Mesh.Sphere"/> has a diameter of 1.</summary>
    const float VolumeOfSphere = MathF.PI / 6;

    /// <summary>Meshes and their volumes.</summary>
    public static TheoryData<Mesh, float> Solids => new()
    {
        { Mesh.Sphere, VolumeOfSphere },
        { Mesh.Cylinder, MathF.PI / 4 },
        { Mesh.Cone, MathF.PI / 12 },
        { Mesh.Ring(thickness: 0.2f), VolumeOfRing(radius: 0.4f, tubeRadius: 0.1f) },
        { Mesh.Block(2, 1, 3, edge: 0.02f), 6 },
        {
            Mesh.Join(Mesh.Sphere.Scaled(2).Moved(5, 0, 0), Mesh.Block(1, 2, 1, edge: 0.01f).Rotated(30, 40, 50)),
            2 * 2 * 2 * VolumeOfSphere + 1 * 2 * 1
        },
    };

    /// <param name="radius">Distance from the centre of the ring to that of its tube.</param>
    static float VolumeOfRing(float radius, float tubeRadius) => 2 * MathF.PI * radius * MathF.PI * tubeRadius * tubeRadius;

    /// <summary>
    /// Compares the mesh's calculated volume with the expected one. A hole or a triangle that faces inwards would change the volume.
    /// </summary>
    [Theory]
    [MemberData(nameof(Solids))]
    public void A_mesh_is_closed_and_faces_outwards(Mesh mesh, float expectedVolume)
    {
        // A round mesh is a little smaller than the exact shape, because its triangles are flat.
        Assert.InRange(VolumeOf(mesh), 0.9f * expectedVolume, 1.01f * expectedVolume);
        foreach (var vertex in mesh.Vertices) Assert.Equal(1, vertex.Normal.Length(), 0.01f);
    }

    /// <summary>Adds up the pyramids between the triangles and the origin. Those of triangles that face the origin are negative.</summary>
    static float VolumeOf(Mesh mesh)
    {
        var volume = 0f;
        for (var i = 0; i < mesh.Triangles.Length; i += 3)
        {
            var a = mesh.Vertices[mesh.Triangles[i]].Position;
            var b = mesh.Vertices[mesh.Triangles[i + 1]].Position;
            var c = mesh.Vertices[mesh.Triangles[i + 2]].Position;
            // The usual formula is for right-handed coordinates. Ours are left-handed, which changes the sign.
            volume -= Vector3.Dot(a, Vector3.Cross(b, c)) / 6;
        }
        return volume;
    }

    [Fact]
    public void The_size_of_a_templates_model_is_known_before_it_is_shown()
    {
        var play = Play.Scene(_ => { });
        var plank = new Template("Plank", node =>
        {
            node.LocalScale = new(2, 1, 1);
            node.LocalRotation = Angles.FromEuler(0, 90, 0);
            node.Add(new Model { Mesh = Mesh.Block(3, 0.5f, 1) });
        });

        // The plank is 3 * 2 units long. Its rotation turns the length from the x axis to the z axis.
        var bounds = plank.CreateOutsideScene(play.World).Get<Model>()!.Bounds;
        Assert.Equal(1, bounds.Size.X, 0.001f);
        Assert.Equal(6, bounds.Size.Z, 0.001f);
        // The sample isn't part of the scene.
        Assert.Null(play.World.Find<Model>(includeHidden: true));
    }
}

using Raylib_cs;

namespace Whale.Engine;

/// <summary>Draws consecutive models with the same mesh and material in one draw call.</summary>
sealed unsafe class MeshBatch
{
    const int Capacity = 512;
    const int FramesKept = 60 * 10;

    /// <summary>Radius in pixels below which a mesh is replaced by its low-poly version.</summary>
    const float CoarseRadius = 25;

    readonly Dictionary<Mesh, Loaded> meshes = [];
    readonly ModelShader?[] shaders = new ModelShader?[4];
    readonly Instance[] instances = new Instance[Capacity];
    readonly uint instanceBuffer = Rlgl.LoadVertexBuffer(null, Capacity * sizeof(Instance), true);
    Sky sky = Sky.Plain;
    Color fog;
    Look look;
    int count;
    int frame;

    /// <summary>The properties that all meshes of a batch share.</summary>
    /// <param name="Picture">ID of the material's texture, or 0.</param>
    readonly record struct Look(Mesh Mesh, Material Material, uint Picture, bool IsOpaque, bool IsMirrored);

    /// <summary>Instance data of a mesh: its model-view matrix and its colour.</summary>
    readonly record struct Instance(Vector4 X, Vector4 Y, Vector4 Z, Color Color);

    /// <summary>GPU buffers of a mesh.</summary>
    sealed record Loaded(uint Array, uint Corners, uint Triangles)
    {
        public int LastShown { get; set; }
    }

    public View View { get; set; }

    public void Begin(Sky sky, Color fog)
    {
        (this.sky, this.fog) = (sky, fog);
        if (++frame % FramesKept == 0) FreeUnused();
    }

    /// <summary>
    /// Returns the mesh, or its low-poly version if it is small in the window. Returns null if it is outside the window or hidden by the
    /// fog.
    /// </summary>
    public Mesh? SelectLod(Mesh mesh, Material material, in Matrix4x4 toView)
    {
        var (x, y, z) = (
            new Vector3(toView.M11, toView.M12, toView.M13), new Vector3(toView.M21, toView.M22, toView.M23),
            new Vector3(toView.M31, toView.M32, toView.M33));
        var size = MathF.Sqrt(MathF.Max(x.LengthSquared(), MathF.Max(y.LengthSquared(), z.LengthSquared())));
        var (center, radius) = (Vector3.Transform(mesh.Bounds.Center, toView), mesh.Bounds.Size.Length() / 2 * size);
        center += BendOf(material) * center.Z * center.Z;
        if (!View.Sees(center, radius) || material.HasFog && center.Z - radius > sky.FogEnd * View.Unit) return null;
        return mesh.Coarse != null && radius * View.PixelsAt(center.Z) < CoarseRadius ? mesh.Coarse : mesh;
    }

    public void Add(Mesh mesh, Material material, uint picture, in Matrix4x4 toView, Color color, bool isOpaque)
    {
        var wanted = new Look(mesh, material, picture, isOpaque, IsMirrored: toView.GetDeterminant() < 0);
        if (count == Capacity || look != wanted) Flush();
        look = wanted;
        instances[count++] = new(
            new(toView.M11, toView.M21, toView.M31, toView.M41),
            new(toView.M12, toView.M22, toView.M32, toView.M42),
            new(toView.M13, toView.M23, toView.M33, toView.M43), color);
    }

    public void Flush()
    {
        if (count == 0) return;
        var shape = Load(look.Mesh);
        shape.LastShown = frame;
        fixed (Instance* data = instances) Rlgl.UpdateVertexBuffer(instanceBuffer, data, count * sizeof(Instance), 0);
        Prepare(look.Material);

        if (look.IsOpaque)
        {
            Rlgl.DisableColorBlend();
            Rlgl.EnableDepthMask();
        }
        Rlgl.EnableDepthTest();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetCullFace(look.IsMirrored == View.IsPerspective ? 0 : 1);
        Rlgl.EnableVertexArray(shape.Array);
        Rlgl.DrawVertexArrayElementsInstanced(0, look.Mesh.Triangles.Length, null, count);
        Rlgl.DisableVertexArray();
        if (look.Picture > 0) Wrap(Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.DisableBackfaceCulling();
        if (!View.IsPerspective) Rlgl.DisableDepthTest();
        Rlgl.DisableDepthMask();
        Rlgl.EnableColorBlend();
        Rlgl.DisableShader();
        count = 0;
    }

    /// <summary>Sets the shader's uniforms for the material, the light and the fog.</summary>
    void Prepare(Material material)
    {
        var (isPainted, isShiny) = (look.Picture > 0, material.Shine > 0);
        var shader = shaders[(isPainted ? 1 : 0) + (isShiny ? 2 : 0)] ??= new ModelShader(isPainted, isShiny);
        shader.Use();
        shader.Set("toWindow", View.ToWindow);
        shader.Set("eye", View.ViewerPosition);
        shader.Set("sun", View.Direction(Sky.Sun));
        shader.Set("up", View.Direction(Vector3.UnitY));
        shader.Set("sunLight", Sky.SunLight);
        shader.Set("lightFromAbove", Sky.LightFromAbove);
        shader.Set("lightFromBelow", Sky.LightFromBelow);
        shader.Set("glow", material.SelfIllumination);
        shader.Set("shine", material.Shine);
        shader.Set("bend", BendOf(material));
        shader.Set("fog", fog);
        shader.Set("fogStart", sky.FogStart * View.Unit);
        shader.Set("fogPerUnit", material.HasFog ? 1 / (sky.FogEnd - sky.FogStart) / View.Unit : 0);
        if (!isPainted) return;
        shader.Set("repeat", material.Repeat);
        shader.Set("shift", material.Shift);
        Wrap(Rlgl.TEXTURE_WRAP_REPEAT);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(look.Picture);
    }

    /// <summary>Returns how far <see cref="Sky.Bend"/> moves a point at distance 1, in view space.</summary>
    Vector3 BendOf(Material material) => sky.Bend == default || !View.IsPerspective || !material.HasFog
        ? Vector3.Zero
        : (Vector3.UnitX * sky.Bend.X + View.Direction(Vector3.UnitY) * sky.Bend.Y) / (100 * 100 * View.Unit);

    /// <summary>Sets the wrap mode of the material's texture.</summary>
    void Wrap(int how)
    {
        Rlgl.TextureParameters(look.Picture, Rlgl.TEXTURE_WRAP_S, how);
        Rlgl.TextureParameters(look.Picture, Rlgl.TEXTURE_WRAP_T, how);
    }

    Loaded Load(Mesh mesh)
    {
        if (meshes.TryGetValue(mesh, out var known)) return known;
        var array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        uint corners, triangles;
        fixed (Vertex* data = mesh.Vertices)
            corners = Rlgl.LoadVertexBuffer(data, mesh.Vertices.Length * sizeof(Vertex), false);
        Describe(0, sizeof(Vertex), 3, 3, 2, 4);
        fixed (ushort* data = mesh.Triangles)
            triangles = Rlgl.LoadVertexBufferElement(data, mesh.Triangles.Length * sizeof(ushort), false);
        Rlgl.EnableVertexBuffer(instanceBuffer);
        Describe(4, sizeof(Instance), 4, 4, 4, 4);
        for (var i = 4u; i < 8; i++) Rlgl.SetVertexAttributeDivisor(i, 1);
        Rlgl.DisableVertexArray();
        return meshes[mesh] = new(array, corners, triangles);
    }

    /// <summary>Describes the layout of a vertex buffer: how many floats each attribute of the shader reads.</summary>
    static void Describe(uint first, int stride, params ReadOnlySpan<int> lengths)
    {
        var offset = 0;
        foreach (var length in lengths)
        {
            Rlgl.SetVertexAttribute(first, length, Rlgl.FLOAT, false, stride, offset);
            Rlgl.EnableVertexAttribute(first++);
            offset += length * sizeof(float);
        }
    }

    /// <summary>Frees meshes that haven't been shown for a long time.</summary>
    void FreeUnused()
    {
        foreach (var (mesh, old) in meshes.Where(item => frame - item.Value.LastShown > FramesKept).ToList())
        {
            Rlgl.UnloadVertexArray(old.Array);
            Rlgl.UnloadVertexBuffer(old.Corners);
            Rlgl.UnloadVertexBuffer(old.Triangles);
            meshes.Remove(mesh);
        }
    }
}

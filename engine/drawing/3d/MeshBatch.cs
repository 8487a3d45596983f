using Raylib_cs;

namespace Whale.Engine;

/// <summary>Draws consecutive models with the same mesh and material in one draw call.</summary>
sealed unsafe class MeshBatch
{
    /// <summary>Number of models that fit into a batch.</summary>
    const int Capacity = 512;

    /// <summary>A mesh is freed when it hasn't been shown for this many frames.</summary>
    const int FramesKept = 60 * 10;

    /// <summary>Radius in pixels below which a mesh is replaced by its low-poly version.</summary>
    const float MaxLowPolyRadius = 25;

    readonly Dictionary<Mesh, LoadedMesh> loadedMeshes = [];
    readonly Dictionary<(bool HasTexture, bool IsShiny), ModelShader> shaders = [];
    readonly Instance[] instances = new Instance[Capacity];
    readonly uint instanceBuffer = Rlgl.LoadVertexBuffer(null, Capacity * sizeof(Instance), true);
    int instanceCount;
    Look look;
    Sky sky = Sky.None;
    Color fog;
    int frame;

    /// <summary>The properties that all models of a batch share.</summary>
    /// <param name="Texture">ID of the material's texture, or 0.</param>
    readonly record struct Look(Mesh Mesh, Material Material, uint Texture, bool IsOpaque, bool IsMirrored);

    /// <summary>A model of a batch. X, Y and Z are the first three columns of its matrix to view space.</summary>
    readonly record struct Instance(Vector4 X, Vector4 Y, Vector4 Z, Color Color);

    /// <summary>A mesh in the memory of the graphics card.</summary>
    sealed record LoadedMesh(uint VertexArray, uint VertexBuffer, uint TriangleBuffer)
    {
        public int LastShownFrame { get; set; }
    }

    public View View { get; set; }

    /// <summary>The colour of the brightest surfaces. It dims the light and the fog, and no pixel is brighter.</summary>
    public Color LightestColor { get; set; } = Color.White;

    public void Begin(Sky sky, Color fog)
    {
        this.sky = sky;
        this.fog = fog;
        frame++;
        if (frame % FramesKept == 0) FreeUnused();
    }

    /// <summary>
    /// Returns the mesh, or its low-poly version if it is small in the window. Returns null if it is outside the window or hidden by the
    /// fog.
    /// </summary>
    public Mesh? SelectVisibleLod(Mesh mesh, Material material, in Matrix4x4 toView)
    {
        // The first three rows of the matrix are the axes of the mesh in view space. The length of an axis is the scale along it, which may
        // differ between them.
        var xAxis = new Vector3(toView.M11, toView.M12, toView.M13);
        var yAxis = new Vector3(toView.M21, toView.M22, toView.M23);
        var zAxis = new Vector3(toView.M31, toView.M32, toView.M33);
        var maxScaleSquared = MathF.Max(xAxis.LengthSquared(), MathF.Max(yAxis.LengthSquared(), zAxis.LengthSquared()));

        // A sphere that contains the mesh.
        var radius = mesh.Bounds.Size.Length() / 2 * MathF.Sqrt(maxScaleSquared);
        var center = Vector3.Transform(mesh.Bounds.Center, toView);

        // The shader moves the mesh in the same way, so that the world curves away in the distance.
        center += BendOf(material) * center.Z * center.Z;

        if (!View.Sees(center, radius)) return null;
        var isHiddenByFog = material.HasFog && center.Z - radius > sky.FogEnd * View.UnitLength;
        if (isHiddenByFog) return null;

        var isSmall = radius * View.PixelsAt(center.Z) < MaxLowPolyRadius;
        return isSmall && mesh.LowPoly != null ? mesh.LowPoly : mesh;
    }

    public void Add(Mesh mesh, Material material, uint texture, in Matrix4x4 toView, Color color, bool isOpaque)
    {
        var newLook = new Look(mesh, material, texture, isOpaque, IsMirrored: toView.GetDeterminant() < 0);
        if (instanceCount == Capacity || look != newLook) Flush();
        look = newLook;
        // Each column of the matrix calculates one coordinate of a point in view space. The shader needs them one by one.
        instances[instanceCount] = new(
            new(toView.M11, toView.M21, toView.M31, toView.M41),
            new(toView.M12, toView.M22, toView.M32, toView.M42),
            new(toView.M13, toView.M23, toView.M33, toView.M43),
            color);
        instanceCount++;
    }

    /// <summary>Draws the models that were added since the last call.</summary>
    public void Flush()
    {
        if (instanceCount == 0) return;
        var mesh = Load(look.Mesh);
        mesh.LastShownFrame = frame;
        fixed (Instance* data = instances) Rlgl.UpdateVertexBuffer(instanceBuffer, data, instanceCount * sizeof(Instance), 0);
        PrepareShader(look.Material);

        if (look.IsOpaque)
        {
            Rlgl.DisableColorBlend();
            Rlgl.EnableDepthMask();
        }
        Rlgl.EnableDepthTest();
        Rlgl.EnableBackfaceCulling();

        // A mirrored model is inside out. In 2D, every model is mirrored once more, because y points down. Mirroring twice has no effect.
        var isMirroredByView = !View.IsPerspective;
        var isInsideOut = look.IsMirrored != isMirroredByView;
        const int hideFront = 0;
        const int hideBack = 1;
        Rlgl.SetCullFace(isInsideOut ? hideFront : hideBack);
        Rlgl.EnableVertexArray(mesh.VertexArray);
        Rlgl.DrawVertexArrayElementsInstanced(0, look.Mesh.Triangles.Length, null, instanceCount);
        Rlgl.DisableVertexArray();

        // Restores the settings for pictures and shapes. In perspective, the depth test stays enabled, so that a model also hides the
        // pictures and shapes behind it.
        if (look.Texture > 0) SetTextureWrap(Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.DisableBackfaceCulling();
        if (!View.IsPerspective) Rlgl.DisableDepthTest();
        Rlgl.DisableDepthMask();
        Rlgl.EnableColorBlend();
        Rlgl.DisableShader();
        instanceCount = 0;
    }

    /// <summary>Sets the shader's uniforms for the material, the light and the fog.</summary>
    void PrepareShader(Material material)
    {
        var hasTexture = look.Texture > 0;
        var isShiny = material.Shine > 0;
        if (!shaders.TryGetValue((hasTexture, isShiny), out var shader))
        {
            shader = new ModelShader(hasTexture, isShiny);
            shaders[(hasTexture, isShiny)] = shader;
        }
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
        shader.Set("lightestColor", LightestColor);
        shader.Set("fog", fog * LightestColor);
        shader.Set("fogStart", sky.FogStart * View.UnitLength);
        // Between these two distances, the density of the fog rises from 0 to 1.
        var fogPerWorldUnit = 1 / (sky.FogEnd - sky.FogStart);
        shader.Set("fogPerUnit", material.HasFog ? fogPerWorldUnit / View.UnitLength : 0);
        if (!hasTexture) return;

        shader.Set("repeat", material.Repeat);
        shader.Set("shift", material.Shift);
        SetTextureWrap(Rlgl.TEXTURE_WRAP_REPEAT);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(look.Texture);
    }

    /// <summary>
    /// Returns how far <see cref="Sky.Bend"/> moves a point at distance 1, in view space. The offset grows with the square of the distance.
    /// A material without fog, such as that of the sky itself, isn't bent.
    /// </summary>
    Vector3 BendOf(Material material)
    {
        var isBent = sky.Bend != default && View.IsPerspective && material.HasFog;
        if (!isBent) return Vector3.Zero;

        // The sky's offset is to the viewer's right and upwards in the world, at a distance of 100 world units.
        var offsetAtHundredUnits = Vector3.UnitX * sky.Bend.X + View.Direction(Vector3.UnitY) * sky.Bend.Y;

        // In view space, each world unit has the length unitLength. So the result is offsetAtHundredUnits * unitLength, divided by
        // (100 * unitLength)². One unitLength cancels out.
        var unitLength = View.UnitLength;
        return offsetAtHundredUnits / (100 * 100 * unitLength);
    }

    void SetTextureWrap(int mode)
    {
        Rlgl.TextureParameters(look.Texture, Rlgl.TEXTURE_WRAP_S, mode);
        Rlgl.TextureParameters(look.Texture, Rlgl.TEXTURE_WRAP_T, mode);
    }

    /// <summary>Returns the mesh in the memory of the graphics card. Copies it there if it is new.</summary>
    LoadedMesh Load(Mesh mesh)
    {
        if (loadedMeshes.TryGetValue(mesh, out var knownMesh)) return knownMesh;

        var vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(vertexArray);

        uint vertexBuffer;
        fixed (Vertex* data = mesh.Vertices)
            vertexBuffer = Rlgl.LoadVertexBuffer(data, mesh.Vertices.Length * sizeof(Vertex), false);
        DescribeAttributes(firstIndex: 0, stride: sizeof(Vertex), lengths: [3, 3, 2, 4]); // position, normal, texture point and colour

        uint triangleBuffer;
        fixed (ushort* data = mesh.Triangles)
            triangleBuffer = Rlgl.LoadVertexBufferElement(data, mesh.Triangles.Length * sizeof(ushort), false);

        Rlgl.EnableVertexBuffer(instanceBuffer);
        DescribeAttributes(firstIndex: 4, stride: sizeof(Instance), lengths: [4, 4, 4, 4]); // three columns and the colour
        for (var index = 4u; index < 8; index++)
            Rlgl.SetVertexAttributeDivisor(index, 1); // These attributes change only from model to model, not from vertex to vertex.
        Rlgl.DisableVertexArray();

        var loadedMesh = new LoadedMesh(vertexArray, vertexBuffer, triangleBuffer);
        loadedMeshes[mesh] = loadedMesh;
        return loadedMesh;
    }

    /// <summary>Describes the layout of the vertex buffer that was loaded or enabled last.</summary>
    /// <param name="firstIndex">Index of the first attribute in the shader.</param>
    /// <param name="stride">Bytes from one vertex to the next.</param>
    /// <param name="lengths">Number of floats of each attribute.</param>
    static void DescribeAttributes(uint firstIndex, int stride, ReadOnlySpan<int> lengths)
    {
        var index = firstIndex;
        var offset = 0;
        foreach (var length in lengths)
        {
            Rlgl.SetVertexAttribute(index, length, Rlgl.FLOAT, false, stride, offset);
            Rlgl.EnableVertexAttribute(index);
            index++;
            offset += length * sizeof(float);
        }
    }

    /// <summary>Frees meshes that haven't been shown for a long time.</summary>
    void FreeUnused()
    {
        foreach (var (mesh, loadedMesh) in loadedMeshes)
        {
            if (frame - loadedMesh.LastShownFrame <= FramesKept) continue;
            Rlgl.UnloadVertexArray(loadedMesh.VertexArray);
            Rlgl.UnloadVertexBuffer(loadedMesh.VertexBuffer);
            Rlgl.UnloadVertexBuffer(loadedMesh.TriangleBuffer);
            loadedMeshes.Remove(mesh); // .NET allows this during the loop.
        }
    }
}

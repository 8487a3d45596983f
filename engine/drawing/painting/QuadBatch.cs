using Raylib_cs;

namespace Whale.Engine;

/// <summary>Draws quads. Consecutive quads with the same texture are drawn in one batch.</summary>
sealed unsafe class QuadBatch
{
    /// <summary>Texture ID for areas of one colour. They are drawn several times faster without a texture.</summary>
    public const uint NoTexture = 0;

    /// <summary>Number of quads that fit into the vertex buffer.</summary>
    const int Capacity = 8192;

    /// <summary>Vertex shader for everything that is drawn in 2D.</summary>
    public const string VertexCode = """
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec2 texturePoint;
        layout(location = 2) in vec4 color;

        uniform mat4 toWindow;

        out vec2 at;
        out vec4 tint;

        void main()
        {
            gl_Position = toWindow * vec4(position, 1);
            at = texturePoint;
            tint = color;
        }
        """;

    const string FragmentCode = """
        in vec2 at;
        in vec4 tint;

        uniform sampler2D picture;

        out vec4 pixel;

        void main()
        {
            pixel = texture(picture, at) * tint;
        }
        """;

    const string UntexturedCode = """
        in vec4 tint;

        out vec4 pixel;

        void main()
        {
            pixel = tint;
        }
        """;

    readonly ShaderProgram textured = new(VertexCode, FragmentCode);
    readonly ShaderProgram untextured = new(VertexCode, UntexturedCode);
    readonly Vertex[] vertices = new Vertex[Capacity * 4];
    readonly uint vertexArray = Rlgl.LoadVertexArray();
    readonly uint vertexBuffer;
    uint texture;

    /// <summary>
    /// Index of the first quad that isn't drawn yet. It moves on through the buffer and starts again only at its end, because the graphics
    /// card may still be reading the quads before it.
    /// </summary>
    int firstQuad;

    /// <summary>Number of quads that aren't drawn yet.</summary>
    int quadCount;

    /// <param name="Position">Position in view space.</param>
    /// <param name="TexturePoint">Texture coordinate.</param>
    /// <param name="Color">One byte for each channel, with red in the lowest byte.</param>
    public record struct Vertex(Vector3 Position, Vector2 TexturePoint, uint Color);

    public QuadBatch()
    {
        Rlgl.EnableVertexArray(vertexArray);
        vertexBuffer = Rlgl.LoadVertexBuffer(null, vertices.Length * sizeof(Vertex), true);
        // The offsets are in bytes. A float has four.
        DescribeAttribute(0, length: 3, Rlgl.FLOAT, offset: 0);
        DescribeAttribute(1, length: 2, Rlgl.FLOAT, offset: 12);
        DescribeAttribute(2, length: 4, Rlgl.UNSIGNED_BYTE, offset: 20);

        // A quad has four vertices. It is drawn as two triangles, which have six corners.
        var triangles = new ushort[Capacity * 6];
        ReadOnlySpan<int> cornersOfQuad = [0, 1, 2, 0, 2, 3];
        for (var quad = 0; quad < Capacity; quad++)
        {
            var firstVertex = quad * 4;
            for (var i = 0; i < 6; i++) triangles[quad * 6 + i] = (ushort)(firstVertex + cornersOfQuad[i]);
        }
        // The vertex array keeps this buffer, so its ID isn't needed.
        fixed (ushort* data = triangles) Rlgl.LoadVertexBufferElement(data, triangles.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();

        // Tells the graphics card where an input of the vertex shader lies in a vertex.
        static void DescribeAttribute(uint index, int length, int type, int offset)
        {
            var isNormalized = type == Rlgl.UNSIGNED_BYTE; // The shader gets 1 for the byte 255.
            Rlgl.SetVertexAttribute(index, length, type, isNormalized, sizeof(Vertex), offset);
            Rlgl.EnableVertexAttribute(index);
        }
    }

    public Matrix4x4 ToWindow { get; set; }

    /// <summary>Adds a quad and returns its four vertices. Set them in order around the quad.</summary>
    public Span<Vertex> AddQuad(uint texture)
    {
        var isBufferFull = firstQuad + quadCount == Capacity;
        if (texture != this.texture || isBufferFull) Flush();
        this.texture = texture;
        var newQuad = firstQuad + quadCount;
        var quad = vertices.AsSpan(newQuad * 4, 4);
        quadCount++;
        return quad;
    }

    public void Flush()
    {
        if (texture == NoTexture) Flush(untextured, IsOpaque());
        else Flush(textured);
    }

    bool IsOpaque()
    {
        foreach (var vertex in vertices.AsSpan(firstQuad * 4, quadCount * 4))
        {
            var alpha = vertex.Color >> 24; // the highest byte
            if (alpha < 255) return false;
        }
        return true;
    }

    /// <summary>Draws the quads that were added since the last call.</summary>
    /// <param name="isOpaque">Whether the quads are opaque, so that blending can be skipped.</param>
    public void Flush(ShaderProgram program, bool isOpaque = false)
    {
        if (quadCount == 0) return;
        if (isOpaque) Rlgl.DisableColorBlend();
        fixed (Vertex* data = &vertices[firstQuad * 4])
            Rlgl.UpdateVertexBuffer(vertexBuffer, data, quadCount * 4 * sizeof(Vertex), firstQuad * 4 * sizeof(Vertex));
        program.Use();
        program.Set("toWindow", ToWindow);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(texture);
        Rlgl.EnableVertexArray(vertexArray);
        Rlgl.DrawVertexArrayElements(firstQuad * 6, quadCount * 6, null);
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        if (isOpaque) Rlgl.EnableColorBlend();
        firstQuad = (firstQuad + quadCount) % Capacity;
        quadCount = 0;
    }
}

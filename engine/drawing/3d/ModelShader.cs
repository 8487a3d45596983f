namespace Whale.Engine;

/// <summary>The shader program for models. It has variants with and without a texture, and with and without specular highlights.</summary>
sealed class ModelShader(bool hasTexture, bool isShiny)
    : ShaderProgram(Definitions(hasTexture, isShiny) + VertexCode, Definitions(hasTexture, isShiny) + FragmentCode)
{
    const string VertexCode = """
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec3 normal;
        layout(location = 2) in vec2 texturePointOfVertex;
        layout(location = 3) in vec4 color;

        // Instance data: the colour, and three columns of the matrix to view space. The dot product of a point and a column is one
        // coordinate of the point in view space.
        layout(location = 4) in vec4 toViewX;
        layout(location = 5) in vec4 toViewY;
        layout(location = 6) in vec4 toViewZ;
        layout(location = 7) in vec4 tint;

        uniform mat4 toWindow;
        uniform vec3 sun, up;
        uniform vec4 sunLight, lightFromAbove, lightFromBelow, lightestColor;
        uniform float glow;
        uniform vec2 repeat, shift;
        uniform float fogStart, fogPerUnit;
        uniform vec3 bend;

        out vec4 surfaceColor;
        out vec3 light;
        out vec2 texturePoint;
        out vec3 viewNormal;
        out vec3 viewPosition;
        out float fogDensity;

        void main()
        {
            vec4 corner = vec4(position, 1);
            viewPosition = vec3(dot(toViewX, corner), dot(toViewY, corner), dot(toViewZ, corner));
            viewPosition += bend * viewPosition.z * viewPosition.z; // The world curves away in the distance.
            gl_Position = toWindow * vec4(viewPosition, 1);

            // On a stretched surface, a normal stays perpendicular if it is divided by the scale on each axis. The matrix multiplies it by
            // the scale instead, so it is divided twice before.
            vec3 squaredScale = toViewX.xyz * toViewX.xyz + toViewY.xyz * toViewY.xyz + toViewZ.xyz * toViewZ.xyz;
            vec3 dividedNormal = normal / squaredScale;
            viewNormal = normalize(vec3(
                dot(toViewX.xyz, dividedNormal), dot(toViewY.xyz, dividedNormal), dot(toViewZ.xyz, dividedNormal)));

            // From 0 on the side away from the sun to 1 on the side that faces the sun.
            float sunny = dot(viewNormal, sun) * 0.5 + 0.5;
            vec3 daylight = mix(lightFromBelow, lightFromAbove, dot(viewNormal, up) * 0.5 + 0.5).rgb + sunLight.rgb * sunny * sunny;
            light = mix(daylight, vec3(1), glow) * lightestColor.rgb;
            surfaceColor = color * tint;
            texturePoint = texturePointOfVertex * repeat + shift;
            fogDensity = (viewPosition.z - fogStart) * fogPerUnit;
        }
        """;

    const string FragmentCode = """
        in vec4 surfaceColor;
        in vec3 light;
        in vec2 texturePoint;
        in vec3 viewNormal;
        in vec3 viewPosition;
        in float fogDensity;

        uniform sampler2D picture;
        uniform vec3 eye; // the viewer's position, which is (0, 0, 0) only in perspective
        uniform vec3 sun;
        uniform vec4 fog;
        uniform vec4 lightestColor;
        uniform float shine;

        out vec4 pixel;

        void main()
        {
            vec3 color = surfaceColor.rgb;
        #ifdef TEXTURED
            vec4 paint = texture(picture, texturePoint); // with premultiplied alpha
            color = color * (1 - paint.a) + paint.rgb;
        #endif
            color *= light;
        #ifdef SHINY
            // Adds the reflection of the sun, and a bright rim where the surface turns away from the viewer.
            vec3 outward = normalize(viewNormal);
            vec3 toEye = normalize(eye - viewPosition);
            float mirrored = max(0, dot(outward, normalize(sun + toEye)));
            float rim = 1 - max(0, dot(outward, toEye));
            color += shine * (0.9 * pow(mirrored, 50) + 0.35 * rim * rim * rim);
        #endif
            color = mix(color, fog.rgb, clamp(fogDensity, 0, 1));
            pixel = vec4(min(color, lightestColor.rgb) * surfaceColor.a, surfaceColor.a);
        }
        """;

    static string Definitions(bool hasTexture, bool isShiny)
    {
        var definitions = "";
        if (hasTexture) definitions += "#define TEXTURED\n";
        if (isShiny) definitions += "#define SHINY\n";
        return definitions;
    }
}

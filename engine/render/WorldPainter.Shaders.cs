namespace OrrinKRAE.Engine;

public sealed partial class WorldPainter
{
    private const string Vertex = """
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec4 normal;
        layout(location = 2) in vec4 color;
        layout(location = 3) in vec2 uv;
        layout(location = 4) in vec4 skin;
        uniform mat4 viewProjection;
        uniform mat4 world;
        uniform vec4 eye;
        uniform vec4 tint;
        uniform vec4 fogRange;
        #ifdef SKINNED
        uniform vec4 bones[192];
        #endif
        out vec4 vColor;
        out vec2 vUv;
        out vec3 vNormal;
        out vec3 vToEye;
        out float vFog;

        void main()
        {
            vec4 at = vec4(position, 1.0);
            vec3 n = normal.xyz;
        #ifdef SKINNED
            int a = int(skin.x) * 3, b = int(skin.y) * 3;
            float w = skin.z / 255.0;
            vec4 x = mix(bones[b], bones[a], w), y = mix(bones[b + 1], bones[a + 1], w), z = mix(bones[b + 2], bones[a + 2], w);
            vec3 place = vec3(dot(at, x), dot(at, y), dot(at, z));
            vNormal = vec3(dot(n, x.xyz), dot(n, y.xyz), dot(n, z.xyz));
        #else
            vec3 place = (world * at).xyz;
            vNormal = mat3(world) * n;
        #endif
            gl_Position = viewProjection * vec4(place, 1.0);
            vToEye = eye.xyz - place;
            vFog = clamp((gl_Position.w - fogRange.x) * fogRange.y, 0.0, 1.0);
            vColor = color * tint;
            vUv = uv;
        }
        """;

    private const string Fragment = """
        in vec4 vColor;
        in vec2 vUv;
        in vec3 vNormal;
        in vec3 vToEye;
        in float vFog;
        uniform sampler2D picture;
        uniform vec4 fogColor;
        #ifdef LIT
        uniform vec4 sun;
        uniform vec4 sunColor;
        uniform vec4 skyColor;
        uniform vec4 groundColor;
        uniform vec4 edgeColor;
        uniform vec4 shine;
        #endif
        out vec4 result;

        void main()
        {
            vec4 c = vColor;
        #ifdef TEXTURED
            vec4 t = texture(picture, vUv);
            c *= vec4(t.rgb / max(t.a, 0.001), t.a);
        #endif
        #ifdef LIT
            vec3 n = normalize(vNormal);
            float up = n.y * 0.5 + 0.5;
            float warm = smoothstep(-0.25, 0.9, dot(n, sun.xyz));
            float edge = 1.0 - max(dot(n, normalize(vToEye)), 0.0);
            vec3 light = mix(groundColor.rgb, skyColor.rgb, up) + sunColor.rgb * warm * 0.62;
            c.rgb = c.rgb * mix(light, vec3(1.0), shine.x) + edgeColor.rgb * edge * edge * edge * up * c.rgb * 1.4;
        #endif
            c.rgb = mix(c.rgb, fogColor.rgb, vFog * fogColor.a);
            result = c;
        }
        """;
}

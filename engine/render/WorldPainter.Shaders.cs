namespace OrrinKRAE.Engine;

public sealed partial class WorldPainter
{
    /// <summary>
    /// The light on a surface. A graphics card works it out for every pixel; a software renderer, to which each value
    /// that crosses a triangle is dear, for every corner (EARLY).
    /// </summary>
    private const string Light = """
        uniform vec4 fogColor;
        #ifdef LIT
        uniform vec4 sun;
        uniform vec4 sunColor;
        uniform vec4 skyColor;
        uniform vec4 groundColor;
        uniform vec4 shine;

        vec3 light(vec3 n, vec3 toEye)
        {
            float up = n.y * 0.5 + 0.5;
            float warm = smoothstep(-0.25, 0.9, dot(n, sun.xyz));
            float edge = 1.0 - max(dot(n, toEye), 0.0);
            // A soft edge where the surface turns away.
            return mix(groundColor.rgb, skyColor.rgb, up) + sunColor.rgb * warm * 0.62
                + vec3(0.30, 0.32, 0.42) * edge * edge * edge * up * 1.4;
        }
        #endif

        """;

    private const string Vertex = Light + """
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec4 normal;
        layout(location = 2) in vec4 color;
        layout(location = 3) in vec2 uv;
        layout(location = 4) in vec4 skin;
        layout(location = 5) in vec4 fineSkin;
        uniform mat4 viewProjection;
        uniform mat4 world;
        uniform vec4 eye;
        uniform vec4 tint;
        uniform vec4 fogRange;
        uniform vec4 flow;
        #ifdef SKINNED
        uniform vec4 bones[BONES];
        #endif
        out vec4 vColor;
        #if defined(TEXTURED) || !defined(EARLY)
        out vec3 vUvFog;
        #endif
        #if defined(LIT) && !defined(EARLY)
        out vec3 vNormal;
        out vec3 vToEye;
        #endif

        void main()
        {
            vec4 at = vec4(position, 1.0);
        #ifdef SKINNED
            int a = int(skin.x) * 3, b = int(skin.y) * 3;
            float w = skin.z / 255.0;
            vec4 x = mix(bones[b], bones[a], w), y = mix(bones[b + 1], bones[a + 1], w), z = mix(bones[b + 2], bones[a + 2], w);
        #ifdef FINE
            int c = int(fineSkin.x) * 3, d = int(fineSkin.y) * 3;
            vec2 more = fineSkin.zw / 255.0;
            float rest = 1.0 - more.x - more.y;
            x = x * rest + bones[c] * more.x + bones[d] * more.y;
            y = y * rest + bones[c + 1] * more.x + bones[d + 1] * more.y;
            z = z * rest + bones[c + 2] * more.x + bones[d + 2] * more.y;
        #endif
            vec3 place = vec3(dot(at, x), dot(at, y), dot(at, z));
            vec3 n = vec3(dot(normal.xyz, x.xyz), dot(normal.xyz, y.xyz), dot(normal.xyz, z.xyz));
        #else
            vec3 place = (world * at).xyz;
            vec3 n = mat3(world) * normal.xyz;
        #endif
            gl_Position = viewProjection * vec4(place, 1.0);
            float fog = clamp((gl_Position.w - fogRange.x) * fogRange.y, 0.0, 1.0) * fogColor.a;
            vColor = color * tint;
        #if defined(LIT) && defined(EARLY)
            vColor.rgb *= light(normalize(n), normalize(eye.xyz - place));
        #elif defined(LIT)
            vNormal = n;
            vToEye = eye.xyz - place;
        #endif
        #if defined(TEXTURED) || !defined(EARLY)
            vUvFog = vec3(uv + flow.xy, fog);
        #else
            vColor.rgb = mix(vColor.rgb, fogColor.rgb, fog);
        #endif
        }
        """;

    private const string Fragment = Light + """
        in vec4 vColor;
        #if defined(TEXTURED) || !defined(EARLY)
        in vec3 vUvFog;
        #endif
        #if defined(LIT) && !defined(EARLY)
        in vec3 vNormal;
        in vec3 vToEye;
        #endif
        uniform sampler2D picture;
        uniform sampler2D shinePicture;
        uniform vec4 cutoff;
        out vec4 result;

        void main()
        {
            vec4 c = vColor;
        #ifdef TEXTURED
            vec4 t = texture(picture, vUvFog.xy);
        #ifdef SOLID
            c.rgb *= t.rgb;
        #else
            c *= vec4(t.rgb / max(t.a, 0.001), t.a);
        #endif
        #endif
        #ifdef CUT
            if (c.a < cutoff.x)
                discard;
            c.a = 1.0;
        #endif
        #if defined(LIT) && !defined(EARLY)
            c.rgb *= light(normalize(gl_FrontFacing ? vNormal : -vNormal), normalize(vToEye));
        #endif
        #ifdef SHINING
            // Lights add up, and a colour is about the root of its light.
            vec3 own = shine.rgb * texture(shinePicture, vUvFog.xy).rgb;
            c.rgb = sqrt(c.rgb * c.rgb + own * own);
        #endif
        #if defined(TEXTURED) || !defined(EARLY)
            c.rgb = mix(c.rgb, fogColor.rgb, vUvFog.z);
        #endif
            result = c;
        }
        """;
}

/// <reference types="vite/client" />
/// <reference types="unplugin-icons/types/vue" />

/** Makes TypeScript report an error if the code reads an environment variable that isn't declared below. */
interface ViteTypeOptions {
  strictImportMetaEnv: unknown
}

/** The environment variables of the build, explained in the README. `config.ts` contains the default values. */
interface ImportMetaEnv {
  VITE_BASE_URL?: string
  VITE_MALL_BASE_URL?: string
  VITE_IM_BASE_URL?: string
  VITE_SIGN?: string
  VITE_IM_IP?: string
  VITE_IM_PORT?: string
  VITE_IM_HTTP_BASE?: string
  VITE_IM_USER?: string
  VITE_IM_PASSWORD?: string
  VITE_BUCKET?: string
  VITE_BUCKET_REGION?: string
  VITE_BUCKET_URL?: string
  VITE_H5_BASE?: string
  VITE_SCHEME?: string
  VITE_AI_BASE_URL?: string
  VITE_AI_API_KEY?: string
  VITE_CALL_URL?: string
  VITE_ICE_SERVERS?: string
  VITE_AGORA_APP_ID?: string
  VITE_AMAP_KEY?: string
  VITE_AMAP_URL?: string
  VITE_FEEDBACK_URL?: string
  VITE_PRODUCT_ID?: string
  VITE_IMAGE_CODE?: string
  VITE_FILING?: string
}
